/*
 * Shows one line of the mascot's text and closes it after a tap or a countdown. ShowDialog plays
 * Appear, which OnAppeared follows with the Idle loop, and then waits for DialogHideComplete. A
 * tap in Update or the end of HideDialog calls ExitDialog; once Leave has played, OnLeft calls
 * Hide, which sets the flag and so releases ShowDialog.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The mascot says something. It goes at the next tap anywhere, or by itself.</summary>
public sealed class GuideDialog : Component
{
    private const string Appear = "chuxian", Idle = "daiji", Leave = "xiaoshi";
    private const float ShowSeconds = 3;

    [Child("Figure")] private ClipPlayer _dialogSpine = null!;
    [Child("Figure/Bubble/Text")] private Text _descText = null!;
    private Routine? countdownCoroutine;
    /// <summary>
    /// The first starts as true because no dialog is open yet; the second lets only one tap per
    /// dialog start the leaving.
    /// </summary>
    private bool _dialogHideComplete = true, isHiding;

    public bool DialogHideComplete
    {
        get => _dialogHideComplete;
        // Setting true raises the event each time, even if it was true before.
        private set
        {
            _dialogHideComplete = value;
            if (value)
                GuideMgr.Instance.InvokeEvent(GuideEvent.DialogHideComplete);
        }
    }

    /// <summary>Nobody meets the mascot twice: the one before the island dives while this one talks.</summary>
    protected override void OnEnable() => GameBackGround.Instance?.ShowSwimmer(false, GameStateChannel.Guide);

    protected override void OnDisable() => GameBackGround.Instance?.ShowSwimmer(true, GameStateChannel.Guide);

    /// <summary>Ends when the dialog has closed.</summary>
    public IEnumerator ShowDialog(DialogConfigItem data)
    {
        // A countdown left over from the last dialog would close this one too early.
        StopCountdown();
        (isHiding, _dialogHideComplete) = (false, false);
        Node.SetActive(true);
        _descText.Content = data.Desc.Replace("{name}", Global.UserData.Name);
        Node.LocalPosition = data.Offset;
        AudioPlayer.Play("Assets/Audio/Guide/Guide", .2f);
        _dialogSpine.OnComplete = OnAppeared;
        _dialogSpine.Play(Appear);
        // The three seconds include the appearing clip, since they start together with it.
        countdownCoroutine = StartRoutine(HideDialog());
        yield return Wait.Until(() => DialogHideComplete);
    }

    private void OnAppeared(string clip)
    {
        if (clip != Appear)
            return;
        _dialogSpine.OnComplete = null;
        _dialogSpine.Play(Idle, loop: true);
    }

    public IEnumerator HideDialog()
    {
        yield return Yielders.GetWaitForSeconds(ShowSeconds);
        ExitDialog();
    }

    /// <summary>The tap also does what it does where it lands.</summary>
    protected override void Update()
    {
        if (!PlayerInput.WentDown)
            return;
        // The countdown must end with the tap, or it would start the Leave clip a second time.
        StopCountdown();
        if (isHiding)
            return;
        isHiding = true;
        ExitDialog();
    }

    public void ExitDialog()
    {
        // This replaces OnAppeared, so a tap during the appearing clip cannot be followed by Idle.
        _dialogSpine.OnComplete = OnLeft;
        _dialogSpine.Play(Leave);
    }

    private void OnLeft(string clip)
    {
        if (clip == Leave)
            Hide();
    }

    public void Hide()
    {
        StopCountdown();
        _dialogSpine.OnComplete = null;
        Node.SetActive(false);
        // Comes last, so listeners and the waiting ShowDialog find the dialog already switched
        // off. Calling Hide directly also releases them, without the Leave clip.
        DialogHideComplete = true;
    }

    private void StopCountdown()
    {
        countdownCoroutine?.Stop();
        countdownCoroutine = null;
    }
}
