/*
 * Runs the overlay of the tree that is on view and decides when the player's own tree gets new
 * presents. MagicTreeView hands over itself and the tree through SetCurMagicTreeData; until then
 * the clock does nothing. A routine calls ShowTimes each second, and that method both draws the
 * clocks and starts the refresh request. Answers to requests can come after the player has moved
 * to another tree, so they check whose tree is shown before they play anything on the view.
 * Buttons open the windows for news, friends and the bottle, or leave.
 */
using System.Collections;
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>What lies over the scene: counters, clocks, and the ways to friends, news and home.</summary>
public sealed class MagicTreeUI : Component
{
    /// <summary>A refresh that failed is tried again after so many seconds.</summary>
    private const double RefreshPause = 10;

    [Child("Exit")] private Button _exitBtn = null!;
    [Child("Exit/Back")] private Node _backIconGo = null!;
    [Child("Exit/Home")] private Node _homeIconGo = null!;
    [Child("News")] private Button _newsBtn = null!;
    [Child("News/CommonRedDot")] private Node _newsRedDotGo = null!;
    [Child("Friends")] private Button _friendBtn = null!;
    [Child("Friends/CommonRedDot")] private Node _friendRedDotGo = null!;
    [Child("Bottle")] private Button _bottleBtn = null!;
    [Child("Bottle/Count/Text")] private Text _magicBottleNumText = null!;
    [Child("Snowballs/Plus")] private Button _snowballBtn = null!;
    [Child("Snowballs/Text")] private Text _snowballNumText = null!;
    [Child("Film")] private Button _snowBallFreeBtn = null!;
    [Child("Recover")] private Node _giftRecover = null!;
    [Child("Recover/Text")] private Text _giftRecoverTimeLeft = null!;
    [Child("Time")] private Text _actionTimeLeft = null!;
    [Child("Owner")] private Node _playerInfoGo = null!;
    [Child("Owner/PlayerInfo")] private PlayerInfoNode _playerInfoNode = null!;
    private MagicTreeView? _magicTreeView;
    private MagicTreeData? _curMagicTreeData;
    private Routine? _tick;
    /// <summary>
    /// Set while the own tree still has time to wait, so that reaching zero leads to one request
    /// even if old presents are still hanging.
    /// </summary>
    private bool _isRefreshDue;
    /// <summary>
    /// Game time before which no refresh is asked for. OnEnable leaves it alone, so hiding and
    /// showing the overlay doesn't get round the pause.
    /// </summary>
    private double _nextRefresh;

    private static UserData User => Global.UserData;
    private static MagicTreeMgr Manager => MagicTreeMgr.Instance;
    /// <summary>
    /// The fixed format and culture make it a stable key for one local day. It is stored when the
    /// friends are opened, so their red dot comes back on the next day.
    /// </summary>
    private static string Today => Clock.LocalNow.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    protected override void Awake()
    {
        _exitBtn.OnClick += Leave;
        _newsBtn.OnClick += ShowNews;
        _friendBtn.OnClick += ShowFriends;
        _bottleBtn.OnClick += UseBottle;
        _snowballBtn.OnClick += static () => QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.SnowBall, 1, MagicTreeView.ReportPlace);
        _snowBallFreeBtn.OnClick += static () => SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.MagicTree);
        // The button shows only while there is a subsidy that can pop up; null hides it.
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(SceneSubsidyNames.MagicTree, data => _snowBallFreeBtn.Node.SetActive(data?.IsCanPopup() == true), _snowBallFreeBtn.Node);
        this.Hear(EventNames.SnowBallChanged, OnCountChanged);
        this.Hear(EventNames.MagicBottleChanged, OnCountChanged);
    }

    protected override void OnEnable()
    {
        // A mark from before the overlay was hidden is dropped; if time is still left, the first
        // tick sets it again.
        _isRefreshDue = false;
        _tick = StartRoutine(Ticks());
    }

    protected override void OnDisable() => StopRoutine(_tick);

    private void OnCountChanged(object? _)
    {
        _snowballNumText.Content = User.SnowBall.Value.ToString();
        _magicBottleNumText.Content = "×" + User.MagicBottle.Value;
    }

    /// <summary>
    /// Call it for each change of tree. It switches between the own and the friend's controls and
    /// ends with ShowTimes, so the clocks don't show the last tree until the next tick.
    /// </summary>
    public void SetCurMagicTreeData(MagicTreeView view, MagicTreeData tree)
    {
        (_magicTreeView, _curMagicTreeData) = (view, tree);
        OnCountChanged(null);
        _backIconGo.SetActive(tree.IsSelf);
        _bottleBtn.Node.SetActive(tree.IsSelf);
        _homeIconGo.SetActive(!tree.IsSelf);
        _playerInfoGo.SetActive(!tree.IsSelf);
        if (!tree.IsSelf && tree.PlayerData != null)
            _playerInfoNode.SetPlayerData(tree.PlayerData);
        _newsRedDotGo.SetActive(Manager.HasNewMsg);
        _friendRedDotGo.SetActive(UserPrefs.GetString(PrefsKeys.MagicTreeFriendRedDotNotice) != Today);
        ShowTimes();
    }

    private IEnumerator Ticks()
    {
        while (true)
        {
            // The routine may run before a tree has been handed over, and ShowTimes needs one.
            if (_curMagicTreeData != null)
                ShowTimes();
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    /// <summary>The own tree asks for its presents as soon as it has recovered, also after a visit.</summary>
    private void ShowTimes()
    {
        long left = _curMagicTreeData!.GiftTimeLeft;
        _giftRecover.SetActive(left > 0);
        _giftRecoverTimeLeft.Content = StringUtils.SecondToHMS(left);
        _actionTimeLeft.Content = StringUtils.SecondToDHMS(Manager.GetActionEndTimeLift());
        // A friend's tree shows its clocks but doesn't ask for presents.
        if (!_curMagicTreeData.IsSelf)
            return;
        // With 2, 1, 0 seconds left the mark is set at 2 and 1 and used at 0. A tree opened at 0
        // has no mark and asks only if none of its boxes has a present.
        if (left > 0)
            _isRefreshDue = true;
        else if (_isRefreshDue || !_curMagicTreeData.BoxItemList.Exists(static box => box.HasBox))
        {
            // Returning here keeps the mark, so a refresh that is due is put off and not lost.
            if (GameTime.Now < _nextRefresh)
                return;
            // Cleared before the request, or the ticks during the wait would find it still set. A
            // tree without presents goes on qualifying, and only the pause spaces its requests:
            // asked at 100, it can ask again at 110.
            _isRefreshDue = false;
            _nextRefresh = GameTime.Now + RefreshPause;
            GameStateUtils.ActiveLoadingUntil(Manager.RequestRefreshBox(OnRefreshed));
        }
    }

    private void OnRefreshed(bool isOk)
    {
        // After a move to a friend's tree the animation is skipped; the own tree is drawn from its
        // data on return.
        if (isOk && this.IsAlive() && _curMagicTreeData is { IsSelf: true })
            _magicTreeView!.PlayMagicRefresh(noWaterAnimat: true);
    }

    /// <summary>
    /// Serves the exit button and the view's back button alike. From a friend's tree it goes to the
    /// own one; from there, or before any tree is set, it closes the view.
    /// </summary>
    internal void Leave()
    {
        if (_curMagicTreeData is { IsSelf: false })
            _magicTreeView!.BackSelfMagicTree();
        else
            CoroutineProxy.Start(LeaveEvent(_magicTreeView));
    }

    /// <summary>
    /// Runs on CoroutineProxy, with the view handed in, because the cover must still be lifted
    /// after the view has closed.
    /// </summary>
    private static IEnumerator LeaveEvent(MagicTreeView? view)
    {
        yield return LoadingFullScreen.Show();
        yield return Yielders.GetWaitForSeconds(.5f);
        view?.CloseWithoutParam();
        yield return LoadingFullScreen.Hide();
    }

    private void ShowNews()
    {
        UIManager.Open(WinID.MagicTreeNewsUI);
        // Cleared in the manager too, or the dot would return with the next change of tree.
        Manager.HasNewMsg = false;
        _newsRedDotGo.SetActive(false);
    }

    private void ShowFriends()
    {
        UIManager.Open(WinID.MagicTreeFriendsUI);
        UserPrefs.SetString(PrefsKeys.MagicTreeFriendRedDotNotice, Today);
        _friendRedDotGo.SetActive(false);
    }

    private void UseBottle()
    {
        // The order matters: without a bottle the store is offered first, whatever the tree's
        // state. With one, a tree that has no time left to wait gets a tip, so the bottle isn't
        // spent for nothing. On a friend's tree a bottle in hand does nothing.
        if (User.MagicBottle.Value < 1)
            QuickStoreMgr.Instance.OnPropertyNotEnought(PropertyNames.MagicBottle, 1, MagicTreeView.ReportPlace);
        else if (_curMagicTreeData is { IsSelf: true, GiftTimeLeft: < 1 })
            TopTip.Show(Language.GetText("MagicTree.MagicBottle.ForbidUseTip"));
        else if (_curMagicTreeData is { IsSelf: true })
            UIManager.Open(WinID.MagicBottleConfirmDialog, onClose: OnAnswered);
    }

    private void OnAnswered(object? message)
    {
        // Only the confirm button closes the dialog with true; any other way of closing counts as
        // no.
        if (message is true)
            CoroutineProxy.Start(Manager.RequestUseMagicBottle(isOk =>
            {
                if (!isOk || !this.IsAlive())
                    return;
                // The countdown has left its mark, and with no time left the next tick would ask
                // for a refresh on top of the bottle's.
                _isRefreshDue = false;
                if (_curMagicTreeData is { IsSelf: true })
                    _magicTreeView!.PlayMagicRefresh(noWaterAnimat: false);
            }));
    }
}
