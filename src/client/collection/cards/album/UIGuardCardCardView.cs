/*
 * Shows one card in two modes, chosen by isExchange in the parameters. In send mode the button
 * checks the card and opens the exchange panel with it; in exchange mode the button and the dimmer
 * both close the window and raise GuardMagicCardExchangeSucc with the card's group, which lets an
 * open group panel redraw its cards.
 */
namespace Snoutkin.Client;

/// <summary>One card, large, with a way to give a spare copy to a friend.</summary>
public sealed class UIGuardCardCardView : UIWin
{
    [Child("Content/Card")] private GuardCardItem _guardCardItem = null!;
    [Child("Content/Send")] private Button _sendBtn = null!;
    [Child("Content/Send/Text")] private Text _btnText = null!;
    [Child("Dimmer")] private Button _backLayerBtn = null!;
    private GuardCardCardViewParams? _params;

    protected override void OnAwake()
    {
        base.OnAwake();
        _sendBtn.OnClick += OnSend;
        _backLayerBtn.OnClick += () =>
        {
            AudioPlayer.Play(AudioNames.UIClick);
            CloseWithoutParam();
            TellExchange();
        };
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Kept in a field because the click handlers read it after the window has been told to
        // close.
        _params = openParams as GuardCardCardViewParams;
        if (_params == null)
        {
            CloseWithoutParam();
            return;
        }
        _guardCardItem.SetItem(_params.cardData);
        _btnText.Content = Language.GetText(_params.isExchange ? "Common.ButtonText.Collection" : "GuardCard.Exchange.Send.Btn");
    }

    /// <summary>
    /// Does nothing in send mode, without parameters, or when the card's group is not in the
    /// dictionary, so callers need not check first.
    /// </summary>
    private void TellExchange()
    {
        if (_params is { isExchange: true, cardData: var card } && GuardCardMgr.Instance.cardGroupDict.TryGetValue(card.GroupId, out var group))
            EventCenter.Invoke(EventNames.GuardMagicCardExchangeSucc, group);
    }

    private void OnSend()
    {
        // The window closes in every case, before the choice below, so a tip or the exchange panel
        // does not appear over it.
        CloseWithoutParam();
        // Null parameters also land in this branch, where TellExchange ignores them. Past it, card
        // is set and the mode is sending.
        if (_params is not { isExchange: false, cardData: var card })
        {
            TellExchange();
        }
        else if (card.IsGoldForbidden)
        {
            TopTip.Show(Language.GetText("GuardCard.Exchange.ForbidSend.Tips"));
        }
        else if (card.CanSendNum <= 0)
        {
            TopTip.Show(Language.GetText("GuardCard.Exchange.NotEnough.Tips"));
        }
        else
        {
            ReportHelper.ReportUserAction(new ReportData_UserAction("7", "0", "0", "30"));
            UIManager.Open(WinID.UIGuardCardExchangePanel, card);
        }
    }
}
