/*
 * Shows the running activities as tabs and leads from the open one to its event. OnOpen rebuilds
 * the tabs, picks the wanted activity or else the page that was open last, and then sets the
 * scroll position. _actDatas, _tabs and the buttons of _tabGroup are filled in one order, so an
 * index means the same activity in all three. A routine renews the clocks and the arrow once a
 * second. OnClose stores the open page for the next time.
 */
namespace Snoutkin.Client;

/// <summary>What runs now, one tab for each activity, and for the open one what it is about.</summary>
public sealed partial class UIActivityCenterPanel : UIWin
{
    private const string logTag = "[UIActivityCenterPanel]";

    [Child("Panel/Content/Tabs")] private TabGroup _tabGroup = null!;
    [Child("Tab")] private Template _tabButtonPrefab = null!;
    [Child("Panel/Content/Detail")] private Node _detailNode = null!;
    [Child("Panel/Content/Custom")] private Node _customDetailNode = null!;
    [Child("Panel/Content/Overlay")] private Node _overlayNode = null!;
    [Child("Panel/Content/Detail/Banner")] private Node _banner = null!;
    [Child("Panel/Content/Detail/Banner/Window/Picture")] private UICdnImage _detailImage = null!;
    [Child("Panel/Content/Signs")] private Node _signs = null!;
    [Child("Panel/Content/Signs/Spinner")] private Node _loadingGo = null!;
    [Child("Panel/Content/Signs/Help")] private Button _helpButton = null!;
    [Child("Panel/Go")] private Button _goButton = null!;
    [Child("Panel/Go/Text")] private Text _goText = null!;
    [Child("Panel/Content/Detail/Banner/Title")] private Text _detailTitleText = null!;
    [Child("Panel/Content/Detail/Desc/Text")] private Text _detailDescText = null!;
    [Child("Panel/Content/Detail/Desc")] private Node _detailDescContent = null!;
    [Child("Panel/Content/Detail/Prizes")] private Node _prizesNode = null!;
    [Child("Panel/Content/Detail/Prizes/Chest")] private Image _prizeImage = null!;
    [Child("Panel/Content/Detail/Prizes/Pictures")] private SpriteCache _prizePictures = null!;
    [Child("Panel/Content/Detail/Prizes/Row")] private RewardTipsView _prizes = null!;
    [Child("Panel/Content/Detail/Story")] private Node _storyNode = null!;
    [Child("Panel/Content/Detail/Story/Text")] private Text _storyText = null!;
    [Child("Panel/Content/Signs/Time/Text")] private Text _countdownText = null!;

    private readonly List<ActivityData> _actDatas = [];
    private int _curSelectIndex;

    /// <summary>
    /// Null when there are no tabs or the index lies outside the list, so callers have to allow for
    /// an empty window.
    /// </summary>
    private ActivityData? Current => _actDatas.ElementAtOrDefault(_curSelectIndex);

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.RefreshActivityCenter, OnRefreshActivityCenterHandle);
        this.Hear(EventNames.MoveToActivityItem, OnMoveToActivityItem);
        _tabGroup.onChanged = SeletActivity;
        _goButton.OnClick += OnGoButtonClicked;
        _helpButton.OnClick += OnHelpButtonClicked;
        // An image without a picture is a white sheet.
        _detailImage.Node.SetActive(false);
        AwakeStrip();
    }

    /// <param name="openParams">The id of the activity to begin with.</param>
    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // A match has already set _curSelectIndex inside InitTabButtonList. The fallback runs when
        // the wanted id is null, unknown or no longer active.
        if (!InitTabButtonList(openParams as string))
            CheckCurSelect();
        _tabGroup.SelectedIndex = _curSelectIndex;
        // BringIn measures from the present position, so the strip goes back to the start first
        // and then moves just far enough to show the chosen tab. ShowMore follows because it reads
        // the final position.
        _tabButtonList.HorizontalNormalizedPosition = 0;
        BringIn(_curSelectIndex, 0);
        ShowMore();
        ShowEmpty();
    }

    /// <summary>What has ended has no tab any more, and a page asks anew.</summary>
    protected internal override void OnRenew()
    {
        // OnOpen puts the strip back to the start, so the place is read before it and restored
        // after it. The id is also taken before the list is cleared.
        float place = _tabButtonList.HorizontalNormalizedPosition;
        OnOpen(Current?.ID);
        _tabButtonList.ScrollTo(place, 0, isVertical: false);
    }

    protected override void OnWinEnable()
    {
        base.OnWinEnable();
        StartRoutine(StartTick());
    }

    protected override void OnClose()
    {
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.ActivityEntrance)?.RefreshNoticeStatus();
        // With no activity open the stored page stays as it was. CheckCurSelect reads it when the
        // window opens without a usable id.
        ActivityCenterMgr.Instance.LastPage = Current?.ID ?? ActivityCenterMgr.Instance.LastPage;
        base.OnClose();
    }

    private void OnRefreshActivityCenterHandle(object? arg)
    {
        // Arguments of another type, and activities without a config, leave the tabs as they are.
        if (arg is ActivityData { ConfigData: not null })
            InitTabButtonList("");
    }

    /// <summary>A guide leads to an activity: its page opens, and the finger can point at the way in.</summary>
    private void OnMoveToActivityItem(object? id)
    {
        // An argument that is not a string becomes null here. An activity without a tab gives -1,
        // and the open page stays.
        int at = _actDatas.FindIndex(activity => activity.ID == id as string);
        if (at < 0)
            return;
        _tabGroup.SelectedIndex = at;
        BringIn(at, 0);
        // The go button belongs to the open page, so the guide gets its target after the tab has
        // been selected.
        if (id is ActivityName.ScratchCard)
            GuideMgr.Instance.SetTarget(GuideTargetID.ScratchCardEntrance, _goButton.Node, GuideTargetType.UI);
    }

    /// <returns>Whether the wanted activity has a tab.</returns>
    private bool InitTabButtonList(string? wanted)
    {
        // All three are emptied together and refilled in the same loop. Leaving one out would
        // shift the indexes, and a tab would open another activity's page.
        _actDatas.Clear();
        _tabs.Clear();
        _tabGroup.CleanAllData();
        bool isFound = false;
        foreach (var activity in ActivityCenterMgr.Instance.GetPositionActivityDatas(ActivityPosition.ActivityPanel))
        {
            Debug.Log(logTag + " InitTabButtonList ID: " + activity.ID);
            // Skipped activities take no index: if the second of four is inactive, the third gets
            // index 1.
            if (activity is not { ConfigData: not null, IsActive: true })
                continue;
            var tab = _tabButtonPrefab.Create<UIActivityCenterTabButton>(_tabButtonList.Content!);
            _tabGroup.AddButton(tab.TabButton);
            tab.InitWithData(activity);
            _actDatas.Add(activity);
            _tabs.Add(tab);
            if (activity.ID != wanted)
                continue;
            _curSelectIndex = _actDatas.Count - 1;
            isFound = true;
        }
        // The number of rows and the scale depend on the final count, so the layout waits for the
        // whole loop.
        PlaceTabs();
        return isFound;
    }

    private void CheckCurSelect()
    {
        // With 3 tabs left, an old index of 4 becomes 2. The inner Max keeps the upper bound at 0
        // for an empty list, as Math.Clamp throws when it is below the lower one. The page that
        // was open last, if it still has a tab, then takes precedence.
        _curSelectIndex = Math.Clamp(_curSelectIndex, 0, Math.Max(0, _actDatas.Count - 1));
        int last = _actDatas.FindIndex(static activity => activity.ID == ActivityCenterMgr.Instance.LastPage);
        if (last >= 0)
            _curSelectIndex = last;
    }

    private System.Collections.IEnumerator StartTick()
    {
        while (true)
        {
            _countdownText.Content = TimeTextOf(Current);
            _tabs.ForEach(static tab => tab.ShowTime());
            // A tab can become ready while nobody scrolls, so the count on the arrow is renewed
            // here too.
            ShowMore();
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    private void OnGoButtonClicked()
    {
        // No activity, or one with nowhere to jump to, makes the button close the window. A
        // missing config is logged instead, and the window stays open.
        if (Current is not { } activity)
        {
            CloseWithoutParam();
            return;
        }
        if (activity.ConfigData is not { } config)
        {
            Debug.LogError(logTag + " Activity JumpTypeError " + activity.ID);
            return;
        }
        if (config.Jump == JumpType.None)
        {
            CloseWithoutParam();
            return;
        }
        activity.SetNoticeStatus(false);
        StartRoutine(JumpInfoHelper.Jump(config.Jump, JumpFormType.ActivityCenter, null));
        // WayBack first waits while a jump is under way and gives up if it then finds this window
        // open. Called before the jump has begun, it could stop at once and the player would not
        // be led back.
        WayBack.Remember(activity.ID);
    }

    private void OnHelpButtonClicked()
    {
        if (Current is { } activity)
            UIManager.Open(WinID.UICommonHelpPanel,
                new UICommonHelpPanelParam(Language.GetText("Common.Help.Title"), activity.GetHelpContent(), false));
    }
}
