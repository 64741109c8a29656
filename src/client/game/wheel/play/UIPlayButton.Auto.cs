/*
 * Starts, holds and ends automatic spinning. AutoRollStart switches to Auto mode while a spin
 * runs, and AutoRollEnd undoes what it set up. In between, features raise and lower
 * _onPauseAutoRoll, and TriggerIfStillPressed is called when a resume leaves no pause open.
 */
namespace Snoutkin.Client;

// Automatic spinning. Features hold it by counted pauses; the last resume starts the next spin.
public sealed partial class UIPlayButton
{
    private void AutoRollStart()
    {
        // The start has come, so there is no delayed step left to cancel.
        _autoStartStep = null;
        // Without energy there was no spin that could go on.
        if (!WheelMgr.Instance.IsInSpin)
            return;
        Mode = PlayButtonMode.Auto;
        // Pauses counted before this start must not hold it.
        _onPauseAutoRoll = 0;
        _playButtonAuto.ShowAutoEffect();
        _AutoRaycast?.Node.SetActive(true);
        var guide = GameGeneralMiniLogicMgr.Instance;
        guide.SetAutoSpineGuide(true, guide.GetAutoSpineGuideCount() + 1);
        Host.Current.KeepAwake = true;
    }

    public void AutoRollEnd(bool isPressed)
    {
        Debug.Log("[UIPlayButton] AutoRollEnd");
        // Cancels a start that is still waiting, which would otherwise switch Auto mode on again.
        StopAutoSpinStep();
        Mode = PlayButtonMode.Normal;
        _onPauseAutoRoll = 0;
        _playButtonAuto.HideAutoEffect();
        _AutoRaycast?.Node.SetActive(false);
        // When the button is not held, its release is carried out here, after the mode is back to
        // Normal.
        if (!isPressed)
            OnPointUp();
        Host.Current.KeepAwake = false;
    }

    private void StopAutoSpinStep()
    {
        Utils.StopDelayCall(_autoStartStep);
        _autoStartStep = null;
    }

    private void OnAutoPointerEventHandle(PointEventData data)
    {
        // A press on the catching area ends the automatic spins; other pointer events do not.
        if (Mode != PlayButtonMode.Auto || data.EventType != PointEventType.Down)
            return;
        Debug.Log("[UIPlayButton] OnAutoPointerEventHandle cancel autoRoll");
        AutoRollEnd(false);
    }

    private void OnStopAutoRoll()
    {
        if (Mode == PlayButtonMode.Auto)
            AutoRollEnd(false);
    }

    private void OnPauseAutoRoll()
    {
        _onPauseAutoRoll++;
        Debug.Log("[UIPlayButton] pause _onPauseAutoRoll: " + _onPauseAutoRoll);
    }

    private void OnResumeAutoRoll()
    {
        // Kept from going below zero, so that a resume without a pause does not cancel out a later
        // one.
        if (_onPauseAutoRoll > 0)
            _onPauseAutoRoll--;
        Debug.Log("[UIPlayButton] resume _onPauseAutoRoll: " + _onPauseAutoRoll);
        // After two pauses the first resume leaves 1 and nothing happens; the second leaves 0 and
        // triggers.
        if (_onPauseAutoRoll < 1)
            TriggerIfStillPressed();
    }
}
