/*
 * Puts together a new swap or shows an open one, depending on the tradeType of the TradeInfo it is
 * opened with. For TradeStart both choosers are free, and the large button sends the offer through
 * RequestTrade. For an open offer the pieces are fixed, and the left and right buttons answer
 * through ChangTradeStatus. TradeSystemMgr closes the window when the server has answered.
 */
namespace Snoutkin.Client;

/// <summary>A swap with a friend: a new one to be put together, or an open one to be answered.</summary>
public sealed class UITradePanel : UIWin
{
    /// <summary>
    /// Used when the feature sets no period of its own.
    /// </summary>
    private const int ValidHours = 24;

    [Child("UISmallWin")] private UISmallWin _uiSmallWin = null!;
    [Child("UISmallWin/Content/Rule")] private Text _bottomDescText = null!;
    [Child("UISmallWin/Content/Me")] private PlayerInfoNode _selfInfoUI = null!;
    [Child("UISmallWin/Content/Friend")] private PlayerInfoNode _friendInfoUI = null!;
    [Child("UISmallWin/Content/Choosers/Mine")] private PropChooseComponet _selfPropChooseComponet = null!;
    [Child("UISmallWin/Content/Choosers/Theirs")] private PropChooseComponet _friendPropChooseComponet = null!;
    private TradeInfo? _tradeInfo;

    protected override void OnAwake()
    {
        base.OnAwake();
        _uiSmallWin.closeBtn.OnClick += CloseWithoutParam;
        _uiSmallWin.largeBtn.OnClick += RequestTradeBtnClick;
        _uiSmallWin.rightBtn.OnClick += AgreeTradeBtnClick;
        _uiSmallWin.leftBtn.OnClick += CancelTradeBtnClick;
        // Both choosers report to the same method, because a choice on one side limits the other.
        _selfPropChooseComponet.chooseCallback = _friendPropChooseComponet.chooseCallback = SetChooseProp;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not TradeInfo info)
            return;
        _tradeInfo = info;
        ShowContent(info);
        _bottomDescText.Content = StringUtils.FormatLanguage("TradeSys.exchangeDesc", HoursOf(info.tradeSrc), TradeSystemMgr.GetTradePropertyName(info.tradeSrc));
        _selfInfoUI.SetPlayerData(Global.UserData);
        _friendInfoUI.SetPlayerData(info.friendData);
    }

    /// <summary>
    /// Fruits with a ValidHour of 12 give 12; a ValidHour of 0, missing trade data or another
    /// source gives 24.
    /// </summary>
    private static int HoursOf(TradeSource source) =>
        source == TradeSource.IndentMission && IndentMissionMgr.Instance.tradeData is { ValidHour: > 0 } orders ? orders.ValidHour : ValidHours;

    private void ShowContent(TradeInfo info)
    {
        // Whatever is neither TradeStart nor TradeSend is treated as a friend's offer.
        bool isNew = info.tradeType == TradeType.TradeStart, isMine = info.tradeType == TradeType.TradeSend;
        _uiSmallWin.titleText.Content = Language.GetText(isNew ? "TradeSys.Choose.sendTip" : isMine ? "TradeSys.Choose.selfTip" : "TradeSys.Choose.friendTip");
        _uiSmallWin.ShowBtns(!isNew);
        // Nobody can agree to their own offer, so that one has only the button to take it back.
        _uiSmallWin.rightBtn.Node.SetActive(!isNew && !isMine);
        _uiSmallWin.leftBtnText.Content = Language.GetText(isMine ? "Common.ButtonText.Cancel" : "TradeSys.Button.refuse");
        _uiSmallWin.rightBtnText.Content = Language.GetText("TradeSys.Button.agree");
        if (isNew)
        {
            _selfPropChooseComponet.Init(info.tradeSrc, PropChooseSource.Self, 0);
            _friendPropChooseComponet.Init(info.tradeSrc, PropChooseSource.Friend, 0);
        }
        else
        {
            // Here the ids come from the offer and are not the player's to change.
            _selfPropChooseComponet.SetPropItem(info.tradeSrc, PropChooseSource.Self, info.selfPropId, info.tradeType);
            _friendPropChooseComponet.SetPropItem(info.tradeSrc, PropChooseSource.Friend, info.friendPropId, info.tradeType);
        }
    }

    /// <summary>
    /// Tells each chooser what the other holds: with own 3 and friend's 5, the own side gets 5 and
    /// the friend's side 3. The choice list then blocks that id, so a piece is not swapped for
    /// itself.
    /// </summary>
    private void SetChooseProp()
    {
        _selfPropChooseComponet.SetChoosePropId(_friendPropChooseComponet.choosePropId);
        _friendPropChooseComponet.SetChoosePropId(_selfPropChooseComponet.choosePropId);
    }

    private void RequestTradeBtnClick()
    {
        if (_tradeInfo is not { } info)
            return;
        // Zero stands for no choice, and an offer needs a piece on both sides.
        if (_selfPropChooseComponet.choosePropId == 0 || _friendPropChooseComponet.choosePropId == 0)
            TopTip.Show(StringUtils.FormatLanguage("TradeSys.TopTip.noChoose", TradeSystemMgr.GetTradePropertyName(info.tradeSrc)), 2);
        else
            TradeSystemMgr.Instance.RequestTrade(info.friendData.Uid, _selfPropChooseComponet.choosePropId, _friendPropChooseComponet.choosePropId,
                TradeSystemMgr.GetTradePropertyKey(info.tradeSrc));
    }

    /// <summary>
    /// Serves for taking back and for refusing; ChangTradeStatus tells them apart by tradeType.
    /// </summary>
    private void CancelTradeBtnClick()
    {
        if (_tradeInfo is { } info)
            TradeSystemMgr.Instance.ChangTradeStatus(info, false);
    }

    private void AgreeTradeBtnClick()
    {
        if (_tradeInfo is not { } info)
            return;
        // Counted at the tap, as the number may have changed since the panel opened. Fruits from
        // friends do not count: with three held, all of them gifts, the result is 0 and the player
        // sees the tip.
        if (TradeSystemMgr.GetPropNum(info.tradeSrc, info.selfPropId) < 1)
            TopTip.Show(StringUtils.FormatLanguage("TradeSys.TopTip.notEnough", TradeSystemMgr.GetTradePropertyName(info.tradeSrc)), 2);
        else
            TradeSystemMgr.Instance.ChangTradeStatus(info, true);
    }
}
