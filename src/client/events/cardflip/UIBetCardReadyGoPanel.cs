/*
 * Starts the game through BetCardMgr.Open, handing it the closing of this window as a callback,
 * and closes by itself on opening when the status is not WaitStart and tickets are missing.
 */
namespace Snoutkin.Client;

/// <summary>There are enough tickets: does the player want to play?</summary>
public sealed class UIBetCardReadyGoPanel : UIWin
{
    [Child("Go")] private Button _goBtn = null!;

    protected override void OnAwake()
    {
        base.OnAwake();
        _goBtn.OnClick += () => BetCardMgr.Instance.Open(false, CloseWithoutParam);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        var data = BetCardMgr.Instance.Data;
        if (data.CurStatus != BetCardStatus.WaitStart && !data.HasAllTickets)
            CloseWithoutParam();
    }
}
