using System.Collections;

namespace Snoutkin.Client;

/// <summary>An attack or a raid. However it ends, also when somebody else closes its window, the wheel gets the player back.</summary>
public abstract class BattleView : UIWin
{
    private bool _isLeaving;

    /// <summary>Runs beside the window, which closes on the way.</summary>
    protected abstract IEnumerator BackToWheel(Action callback);

    /// <param name="playExit">Takes the battle off the screen.</param>
    protected void Leave(Action playExit)
    {
        if (_isLeaving || !this.IsAlive())
            return;
        _isLeaving = true;
        playExit();
        CoroutineProxy.Start(BackToWheel(CloseWithoutParam));
    }

    protected static IEnumerator ShowResult(StealAttackResultData result, Action<object?> exit)
    {
        // What was found for events is not in the answer. Asked for now, it is here before the next spin, whose coins an old total would take back.
        Recount.Amounts();
        yield return UIManager.Instance.OpenWin(WinID.UIStealAttackResultPanel, exit, result);
        if (!UIManager.Instance.IsWinShowing(WinID.UIStealAttackResultPanel))
            exit(null);
    }

    protected override void OnClose()
    {
        base.OnClose();
        if (_isLeaving)
            return;
        _isLeaving = true;
        CoroutineProxy.Start(BackToWheel(static () => { }));
    }
}
