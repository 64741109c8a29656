using System.Collections;

namespace Snoutkin.Client;

// The ways back from a result to the button.
public sealed partial class WheelMgr
{
    public void OnPlayFinish()
    {
        var spin = _spin;
        _spin = null;
        EndCardUse(spin);
        Finish(spin);
    }

    public void OnStealComplete() => StartRoutine(WaitForInterruptCancel(() => ReturnToWheel("steal")));
    public void OnAttackComplete() => StartRoutine(WaitForInterruptCancel(() => ReturnToWheel("attack")));
    public void OnRotateEnergyComplete() => StartRoutine(WaitForInterruptCancel(OnPlayFinish));
    public void OnRotateWheelScoreComplete() => StartRoutine(WaitForInterruptCancel(OnPlayFinish));

    public static IEnumerator WaitForInterruptCancel(Action? callback)
    {
        if (GameStateMgr.Instance.WheelPlayInterrupt)
            yield return Wait.While(static () => GameStateMgr.Instance.WheelPlayInterrupt);
        callback?.Invoke();
    }

    /// <summary>The next automatic spin starts before this one is told to the others, so this one takes along what belongs to it.</summary>
    private void ReturnToWheel(string from)
    {
        BetCardMgr.Instance.CanShow = true;
        Debug.Log($"[AutoSpin] wheelMgr {from} ResumeAutoSpin");
        var spin = _spin;
        _spin = null;
        EndCardUse(spin);
        ResumeAutoSpin();
        Finish(spin);
    }

    /// <summary>A card serves for one spin. One that the player has chosen since then waits for the next.</summary>
    private static void EndCardUse(SpinContext? spin)
    {
        var cards = FunctionCardMgr.Instance;
        if (spin?.Card == null || cards.UsingCardData != spin.Card)
            return;
        if (spin.Result != null)
            spin.Card.UseOne();
        cards.SubFunctionCard();
        cards.UsingCardData = null;
        EventCenter.Invoke(EventNames.ResetWheelItemsEvent);
    }

    private static bool IsEnergyShort => Global.UserData.Energy.Value < Math.Max(1, Global.UserData.BetData.CurMultiple);

    private void Finish(SpinContext? spin)
    {
        if (spin?.Result is { } result)
            EventCenter.Invoke(EventNames.OnWheelRotateFinish, result);
        WheelEventMgr.Instance.UnloadPreloadAsset();
        Global.UserData.Energy.ResumeValue();
        if (!IsInSpin && !Global.IsNoviceGuide() && IsEnergyShort)
        {
            EventCenter.Invoke(EventNames.WheelStopAutoRoll);
            AskForEnergy();
        }
        SetPlayButtonEnbale(!(UiPlayButton.IsAlive() && UiPlayButton.TriggerIfStillPressed()));
        GuideMgr.Instance.InvokeEvent(GuideEvent.WheelEventComplete);
    }
}
