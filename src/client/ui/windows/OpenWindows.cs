using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// What becomes of open windows while time passes. Those of an event (<see cref="Features.Event"/> names them) close when its run ends; all others
/// ask again for what may be old when a day has begun, a run has ended or an answer was lost (<see cref="UIWin.OnRenew"/>).
/// </summary>
public sealed class OpenWindows : MonoSingleton<OpenWindows>
{
    /// <summary>Features ask for their own numbers as soon as the lists are here.</summary>
    private const float UntilAnswers = 1;

    private bool _areListsOld, _areOld;
    private Routine? _renewal;

    protected override (string Name, Action<object?> Handler)[] Listeners =>
    [
        (EventNames.NewDays, _ => OnNewDay()),
        (EventNames.ActivityCenterInitComplete, _ => OnLists()),
        (EventNames.AnswerLost, _ => Renew()),
    ];

    protected override void OnAwake()
    {
        base.OnAwake();
        StartRoutine(WatchTheClock());
    }

    private static IEnumerator WatchTheClock()
    {
        while (true)
        {
            yield return Yielders.GetWaitForSeconds(1);
            CloseEnded();
        }
    }

    /// <summary>With all that was opened from there, and one word why. What is being shown, paid or asked for ends first.</summary>
    private static void CloseEnded()
    {
        if (UIManager.Instance.OpenedFrom(IsOver) is not [{ Run: { } run }, ..] || !FreeScreen.IsQuiet || PurchaseMgr.Instance.IsBuying)
            return;
        TopTip.Show(run.HasOverTips);
        UIManager.Instance.CloseFrom(IsOver);
        // Its finger would point at nothing.
        (GuideMgr.Instance.Current as ForceGuideBase)?.GiveUp();

        static bool IsOver(UIWin window) => window is { Run: { IsShowLeftSecond: true, LeftSecond: < 0 }, IsBusy: false };
    }

    /// <summary>Most windows ask for themselves; some read in the lists what runs today.</summary>
    private void OnNewDay()
    {
        ExpectLists();
        Renew();
    }

    /// <summary>What runs has changed, and the servers are being asked.</summary>
    internal void ExpectLists() => _areListsOld = true;

    private void OnLists()
    {
        if (_areListsOld)
            Renew();
        _areListsOld = false;
    }

    /// <summary>What comes to be old while windows ask makes them ask once more.</summary>
    internal void Renew()
    {
        _areOld = true;
        if (_renewal is not { IsDone: false })
            OwnQuestions.Renew(() => _renewal = StartRoutine(RenewAll()));
    }

    private IEnumerator RenewAll()
    {
        while (_areOld)
        {
            _areOld = false;
            yield return Yielders.GetWaitForSeconds(UntilAnswers);
            foreach (var window in UIManager.Instance.OpenedFrom(static _ => true))
            {
                yield return Wait.While(() => window.IsAlive() && window.IsOpened && (window.IsBusy || !FreeScreen.IsQuiet || IsPlayerAtIt));
                if (window.IsAlive() && window.IsOpened)
                    window.OnRenew();
            }
        }
    }

    /// <summary>What he has just begun may not have been asked for yet.</summary>
    private static bool IsPlayerAtIt => PlayerInput.IsPrimaryHeld || GameTime.Now - PlayerInput.LastPress < UntilAnswers;
}
