/*
 * Lets the player choose one piece and give it to a friend. OnOpen takes the TradeInfo, fills both
 * players and starts the chooser; OnSend passes the chosen id to TradeSystemMgr, which closes this
 * window on success.
 */
namespace Snoutkin.Client;

/// <summary>One thing for a friend.</summary>
public sealed class UIDonatePanle : UIWin
{
    [Child("Panel/Content/Title")] private Text _titleText = null!;
    [Child("Panel/Content/Me")] private PlayerInfoNode _selfInfoUI = null!;
    [Child("Panel/Content/Friend")] private PlayerInfoNode _friendInfoUI = null!;
    [Child("Panel/Content/Choosers/Mine")] private PropChooseComponet _propChooseComponet = null!;
    [Child("Panel/Content/Send")] private Button _sendBtn = null!;
    /// <summary>
    /// Null until the window is opened with a TradeInfo; OnSend does nothing before that.
    /// </summary>
    private TradeInfo? _tradeInfo;

    protected override void OnAwake()
    {
        base.OnAwake();
        _sendBtn.OnClick += OnSend;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not TradeInfo info)
            return;
        _tradeInfo = info;
        _titleText.Content = StringUtils.FormatLanguage("TradeSys.SendPanel.title", TradeSystemMgr.GetTradePropertyName(info.tradeSrc));
        _selfInfoUI.SetPlayerData(Global.UserData);
        _friendInfoUI.SetPlayerData(info.friendData);
        // The last argument is the other side's choice; a gift has no other side, hence 0.
        _propChooseComponet.Init(info.tradeSrc, PropChooseSource.Send, 0);
    }

    private void OnSend()
    {
        if (_tradeInfo is not { } info)
            return;
        // Zero means that nothing is chosen yet, so no piece may have the id 0.
        if (_propChooseComponet.choosePropId == 0)
            TopTip.Show(StringUtils.FormatLanguage("TradeSys.TopTip.noChoose", TradeSystemMgr.GetTradePropertyName(info.tradeSrc)), 2);
        else
            TradeSystemMgr.Instance.SendFriendProp(info.friendData.Uid, TradeSystemMgr.GetTradePropertyKey(info.tradeSrc), _propChooseComponet.choosePropId);
    }
}
