/*
 * Confirms the exchange of a wild card for the chosen card, and sends it. Show passes both in an
 * OpenParam, OnUse picks the request by the kind of wild card, and OnResult opens the success
 * window, then closes the exchange panel and this dialog. After a failure OnResult does nothing.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>Asks once more before a wild card is used up.</summary>
public sealed class GuardMagicCardUseDialog : UIWin
{
    public sealed record OpenParam(GuardCardCardData CardData, RewardItemData MagicCardData);

    [Child("Panel/Content/Card")] private GuardCardItem _cardItem = null!;
    [Child("Panel/Content/Text")] private Text _text = null!;
    [Child("Panel/Content/Cancel")] private Button _cancelBtn = null!;
    [Child("Panel/Content/Use")] private Button _useBtn = null!;
    private OpenParam? _param;

    public static IEnumerator Show(OpenParam param) => UIManager.Instance.OpenWin(WinID.GuardMagicCardUseDialog, null, param);

    protected override void OnAwake()
    {
        base.OnAwake();
        _cancelBtn.OnClick += CloseWithoutParam;
        _useBtn.OnClick += OnUse;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _param = openParams as OpenParam;
        if (_param == null)
        {
            CloseWithoutParam();
            return;
        }
        _cardItem.SetItem(_param.CardData, GuardCardCardData.CardStatus.Own);
        _text.Content = StringUtils.FormatLanguage("GuardMagicCard.Exchange.Desc", _param.CardData.Name);
    }

    /// <summary>On the manager: what the server has done counts, also when this window has gone.</summary>
    private void OnUse()
    {
        var album = GuardCardMgr.Instance;
        var (card, wild) = _param!;
        // The number of copies is noted before the request, because the success window compares it
        // with the number at its own end. If both are 0, the card still has to be added there; if
        // 0 has become 1, the album already holds it.
        var exchanged = new ExchangedCardParam(card, card.Num);
        album.StartRoutine(wild.PropertyName == PropertyNames.MagicCardDiamond
            ? album.RequestDiamondMagicCardExchange(wild.SubKey, card.Id, isDone => OnResult(exchanged, isDone))
            : album.RequestMagicCardExchange(card.Id, isDone => OnResult(exchanged, isDone)));
    }

    private void OnResult(ExchangedCardParam card, bool isDone)
    {
        if (!isDone)
            return;
        // The callback lowers the flag that RequestMagicCardExchange leaves raised after a
        // success.
        UIManager.Open(WinID.ExchangeMagicCardSuccPanel, card, static _ => GuardCardMgr.Instance.isGetCardRewardDelay = false);
        UIManager.Instance.CloseWin(WinID.MagicCardExchangePanel);
        if (this.IsAlive() && IsOpened)
            CloseWithoutParam();
    }
}
