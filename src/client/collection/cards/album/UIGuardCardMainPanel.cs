/*
 * Runs the album window: it fetches the data, builds the list of card groups and keeps marks and
 * tips current. GetData starts the requests on opening and on renewal; OnGetGuardCardInfoHandler
 * waits for the exchange and season data, then calls RefreshView, which builds the rows and checks
 * for group rewards. The list asks back through OnRequestItem as rows come into view, so
 * _perListItems and the season state must agree. A received card refreshes the marks and starts a
 * delayed reward check.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The card album: all sets, those of the season first.</summary>
public sealed partial class UIGuardCardMainPanel : UIWin
{
    private const float Top = 0.999f;

    [Child("Panel/Rule")] private Button _ruleBtn = null!;
    [Child("Panel/Content/List")] private VirtualList _vList = null!;
    [Child("Panel/Content/Stars")] private Button _starInfoBtn = null!;
    [Child("Panel/Content/Stars/Text")] private Text _starNumText = null!;
    [Child("Panel/Content/StarTips")] private Button _starTipsBtn = null!;
    [Child("Panel/Content/StarTips/Text")] private Text _starTipText = null!;
    [Child("Panel/Content/BackToTop")] private Button _backToTopBtn = null!;

    private GuardCardData? _data;
    private ActivityData? _seasonData;
    private Routine? _starTipsId;
    private List<GuardCardGroupData> _groupList = [];
    /// <summary>
    /// One entry per list row. With a season, row 0 holds the season's groups and the rest hold
    /// chunks of _groupList.
    /// </summary>
    private readonly List<List<GuardCardGroupData>> _perListItems = [];
    /// <summary>
    /// The first holds back the list until exchange data has come; the second lets one delayed
    /// reward check run at a time.
    /// </summary>
    private bool _isWaiting4GoldExchange, _isDelay;

    /// <summary>
    /// Needs both time left and loaded season info, so it can turn false while the window is open.
    /// </summary>
    private bool HasSeason => _seasonData is { LeftSecond: > 0 } && SeasonCardMgr.Instance.seasonInfo != null;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.ReceiveGuardCardEvent, OnReceiveCard);
        _ruleBtn.OnClick += static () => Open(WinID.UIGuardCardRulePanel);
        _starInfoBtn.OnClick += ShowStarTips;
        _starTipsBtn.OnClick += HideStarTips;
        _backToTopBtn.OnClick += () => _vList.scrollRect.VerticalNormalizedPosition = 1;
        _backToTopBtn.Node.SetActive(false);
        BindDoors();
        _vList.OnRequestItem = OnRequestItem;
        // Must use the same test as OnRequestItem, which looks for SeasonView on prefab 1 and
        // GuardCardCategoryListItem on prefab 0.
        _vList.GetItemPrefabIndex = i => CheckIsSeasonView(i) ? 1 : 0;
        _vList.scrollRect.OnValueChanged += _ => StartRoutine(BackToTopBtnCheck());
    }

    private static void Open(WinID window) => UIManager.Open(window);

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _starTipText.Content = Language.GetText("GuardCard.MainPanel.Star.Tips");
        HideStarTips();
        _isOfferDue = true;
        GetData();
    }

    protected internal override void OnRenew() => GetData();

    private void GetData()
    {
        _seasonData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.SeasonCard);
        var album = GuardCardMgr.Instance;
        // Asked for only if the activity exists and nothing has been loaded yet; otherwise the
        // handler need not wait.
        if (ActivityCenterMgr.Instance.GetActivityData(ActivityName.GoldCardExchange) != null && album.exchangeCardInfos.Count == 0)
        {
            _isWaiting4GoldExchange = true;
            CoroutineProxy.Start(album.GetGoldCardExchangeData(() => _isWaiting4GoldExchange = false));
        }
        album.GetGuardCardInfo(data =>
        {
            // The answer may come after the window is gone or inactive, when a routine should not
            // be started on it.
            if (this.IsAlive() && IsActiveAndEnabled)
                StartRoutine(OnGetGuardCardInfoHandler(data));
        }, false);
    }

    /// <summary>The list waits for what its marks need to know.</summary>
    private IEnumerator OnGetGuardCardInfoHandler(GuardCardData? data)
    {
        // Comes before the null check, so even a failed album request waits for the exchange data
        // before it ends.
        yield return Wait.While(() => _isWaiting4GoldExchange);
        if (data == null)
            yield break;
        _data = data;
        // HasSeason stays false without seasonInfo. Loading it first lets RefreshView give the
        // season its row in the same pass.
        if (_seasonData is { LeftSecond: > 0 } && SeasonCardMgr.Instance.seasonInfo == null)
            yield return GameStateUtils.ActiveLoadingUntil(SeasonCardMgr.Instance.GetData());
        // A look for full sets has added those of seasons, and they stay there when the album could not be asked for anew.
        _groupList = data.openGroupCardData.FindAll(static group => !SeasonCardMgr.IsSeasonCard(group.GroupId));
        RefreshView();
        // The check runs outside this routine, which is why it tests for itself whether the window
        // is still alive and open.
        Utils.DelayCall(CheckShowMagicCardList, 0.1f);
        InitCardRecovery();
    }

    private void RefreshView()
    {
        _perListItems.Clear();
        if (HasSeason)
            _perListItems.Add(GuardCardMgr.Instance.GetCurSeasonCardGroup());
        // If CategoryCount were 3, seven groups would become rows of 3, 3 and 1; a short last row
        // is kept.
        _perListItems.AddRange(_groupList.Chunk(GuardCardMgr.CategoryCount).Select(static groups => groups.ToList()));
        _vList.Refresh(_perListItems.Count);
        RefreshMarks();
        // Not on this window: it may close before the server has answered.
        CoroutineProxy.Start(GuardCardMgr.Instance.CheckAndGetGroupReward(null));
    }

    private bool CheckIsSeasonView(int position) => position == 0 && HasSeason;

    private void OnRequestItem(VirtualListItem item)
    {
        var groups = _perListItems[item.Index];
        // Category rows are numbered without the season row: with a season, list index 1 is
        // category 0; without one, index 0 is.
        if (CheckIsSeasonView(item.Index))
            item.gameObject.Get<SeasonView>()?.SetContent(groups);
        else
            item.gameObject.Get<GuardCardCategoryListItem>()?.SetData(item.Index - (HasSeason ? 1 : 0), groups);
    }

    private IEnumerator BackToTopBtnCheck()
    {
        // The short wait lets the list settle after a scroll step before the position and visible
        // rows are read.
        yield return Yielders.GetWaitForSeconds(0.05f);
        _backToTopBtn.Node.SetActive(IsShowBtn);
    }

    /// <summary>At the very end, folded sections do not ask for a way back.</summary>
    private bool IsShowBtn
    {
        get
        {
            float position = _vList.scrollRect.VerticalNormalizedPosition;
            // The position runs from 1 at the top to 0 at the end. At the end, or without season
            // data, the button needs at least one visible category row with IsShow set. In all
            // other cases the position alone decides, and anything below Top shows it.
            if ((position == 0 || _seasonData == null) && !Enumerable.Range(0, _perListItems.Count).Any(i =>
                _vList.GetVirtualListItemIdx(i)?.gameObject.Get<GuardCardCategoryListItem>() is { IsShow: true }))
                return false;
            return position < Top;
        }
    }

    private void ShowStarTips()
    {
        _starTipsBtn.Node.SetActive(true);
        // A repeated tap stops the old timer, so the tip stays for a full 1.2 seconds from the
        // last tap.
        _starTipsId?.Stop();
        _starTipsId = StartRoutine(HideStarTipsView());
    }

    private IEnumerator HideStarTipsView()
    {
        yield return Yielders.GetWaitForSeconds(1.2f);
        _starTipsBtn.Node.SetActive(false);
    }

    private void HideStarTips()
    {
        _starTipsId?.Stop();
        _starTipsBtn.Node.SetActive(false);
    }

    private void OnReceiveCard(object? _)
    {
        // The marks change at once, while the group reward has to wait for the gain to be shown.
        // The wait runs on the proxy, so it does not depend on this window staying open.
        RefreshMarks();
        CoroutineProxy.Start(DelayGetGroupReward());
    }

    /// <summary>Full sets are paid when everything that was gained has been shown.</summary>
    private IEnumerator DelayGetGroupReward()
    {
        // Several cards may arrive in a row; while one check is pending, further events add no
        // second one.
        if (_isDelay)
            yield break;
        _isDelay = true;
        try
        {
            yield return Wait.While(static () => GuardCardMgr.Instance.isGetCardRewardDelay);
            yield return GuardCardMgr.Instance.CheckAndGetGroupReward(null);
        }
        finally
        {
            // In a finally block, so that an exception in the reward check does not block later
            // ones.
            _isDelay = false;
        }
    }

    protected override void OnClose()
    {
        base.OnClose();
        GuardCardMgr.Instance.gainCardNotice = false;
    }
}
