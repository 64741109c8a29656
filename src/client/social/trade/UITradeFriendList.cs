/*
 * Lists the friends for gifts and swaps and leads from a friend to the donate or trade panel.
 * OnOpen empties the view and loads; the answer arrives in Show, which sorts and fills the list.
 * TradeFriendItem is one row, and its two buttons hand a new TradeInfo to TradeSystemMgr.
 */
namespace Snoutkin.Client;

/// <summary>The friends who can be given something, or asked to swap.</summary>
public sealed class UITradeFriendList : UIWin
{
    [Child("Panel/Content/NoDataHint")] private CommonNoDataHint _noFriend = null!;
    [Child("Panel/Content/NoDataHint/Hint")] private Text _noDataTipsText = null!;
    [Child("Panel/Content/List")] private FriendsListWrapper _friendListWrapper = null!;
    private TradeFriendsInfo? _info;
    /// <summary>
    /// Set by the first answer, even one without friends; from then on OnRenew leaves the list
    /// alone.
    /// </summary>
    private bool _isListed;

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // Hint and old rows go first, so that neither is taken for the result while the request
        // runs.
        _noFriend.Node.SetActive(false);
        _friendListWrapper.SetData<GameFriendData>([], false, null);
        _info = openParams as TradeFriendsInfo;
        Load();
    }

    /// <summary>The list itself can have been lost.</summary>
    protected internal override void OnRenew()
    {
        if (!_isListed)
            Load();
    }

    private void Load()
    {
        if (_info is { } info)
            StartRoutine(info.GetTradeFriendList(friends => Show(friends, info)));
    }

    private void Show(List<GameFriendData> friends, TradeFriendsInfo info)
    {
        _isListed = true;
        // Sorts the received list in place. A friend with two trades and 5 stars comes before one
        // with no trades and 90 stars; stars decide only between equal counts.
        TradeSystemMgr.SortTradeFriendList(friends, info.GetTradeCountDict());
        _friendListWrapper.SetData(friends, false, null);
        _friendListWrapper.SetShareBtnVisible(TradeSystemMgr.Instance.tradeSource is not (TradeSource.CoinMiner or TradeSource.Puzzle));
        _noFriend.Node.SetActive(friends.Count == 0);
        // An empty key leaves the hint's text as it is.
        if (info.noDataTipsKey.Length > 0)
            _noDataTipsText.Content = Language.GetText(info.noDataTipsKey);
    }
}

/// <summary>One friend, with a button for gifts and one for swaps.</summary>
public sealed class TradeFriendItem : FriendsListItem
{
    [Child("Union")] private Node _unionGo = null!;
    [Child("Union/Name")] private Text _unionNameText = null!;
    [Child("Union/Icon")] private Image _unionFlagImg = null!;
    [Child("Send")] private Button _sendBtn = null!;
    [Child("Trade")] private Button _tradeBtn = null!;

    protected override void Awake()
    {
        _sendBtn.OnClick += ShowSendPanel;
        _tradeBtn.OnClick += ShowTradePanel;
    }

    public override void SetData(GameFriendData? data, bool hideIconWhenNotVip, int nameMaxLen)
    {
        // The base must get the friend first, because SetUnion is given only nodes.
        base.SetData(data, hideIconWhenNotVip, nameMaxLen);
        SetUnion(_unionGo, _unionNameText, _unionFlagImg);
    }

    /// <summary>Pictures are made with an account; a guest might never come back to one.</summary>
    private static bool IsPuzzlingGuest(GameFriendData friend) =>
        TradeSystemMgr.Instance.tradeSource == TradeSource.Puzzle && friend.PlatformType == ThirdPlatformType.Guest;

    /// <summary>
    /// A gift to a guest in the puzzle needs a confirmation, but it stays possible.
    /// </summary>
    private void ShowSendPanel()
    {
        if (_data is not { } friend)
            return;
        // The zeros say that no piece is chosen on either side and that no message exists yet.
        void Show() => TradeSystemMgr.Instance.ShowDonatePanel(new TradeInfo(0, friend, TradeType.SendFriend, 0, TradeSource.None, 0));
        if (IsPuzzlingGuest(friend))
            UICommonDialogSnout.Show(new UICommonDialogSnoutParam(Language.GetText("Puzzle.Trade.SendToGuest"), callback: Show));
        else
            Show();
    }

    /// <summary>
    /// Unlike a gift, a puzzle swap with a guest is turned down outright, with a tip and no panel.
    /// </summary>
    private void ShowTradePanel()
    {
        if (_data is not { } friend)
            return;
        if (IsPuzzlingGuest(friend))
            TopTip.Show(Language.GetText("Puzzle.Trade.CanNotExchange"), 2);
        else
            TradeSystemMgr.Instance.ShowTradePanel(new TradeInfo(0, friend, TradeType.TradeStart, 0, TradeSource.None, 0));
    }
}
