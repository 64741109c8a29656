/*
 * Shows the wish tree and turns presses into wishes, purchases and other windows. OnOpen needs the
 * manager's wishTreeData and closes at once without it; otherwise it registers the listeners,
 * fills the view through InitView and starts two endless routines, the news line and the polling
 * of all players' wishes. The manager owns the numbers, and the window redraws parts of itself
 * when events report a change. A wish costs balls; too few lead to the buying dialog and, after
 * that, possibly to the film.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The tree, the two ways to wish, and how far the player and all players have come.</summary>
public sealed partial class WishTreePopup : UIWin
{
    private const string Tag = "[WishTreePopup]", Idle = "daiji", Shake = "doudong", UsualProduct = "wishball2";

    private static readonly List<string> ReportPlace = ["3", "23", "0"];

    [Child("Top/Help")] private Button _helpBtn = null!;
    [Child("Top/Time")] private Text _endTimeTxt = null!;
    [Child("Winners")] private Button _rewardInfoBtn = null!;
    [Child("Small")] private Button _leftWishBtn = null!;
    [Child("Big")] private Button _rightWishBtn = null!;
    [Child("Small/Cost")] private Text _leftWishNumTxt = null!;
    [Child("Big/Cost")] private Text _rightWishNumTxt = null!;
    [Child("Small/Times")] private Text _leftWishTxt = null!;
    [Child("Big/Times")] private Text _rightWishTxt = null!;
    [Child("Counter/Plus")] private Button _addBtn = null!;
    [Child("Counter/Text")] private Text _wishBallNumTxt = null!;
    [Child("Film")] private Button _adBtn = null!;
    [Child("Tree")] private Button _treeBtn = null!;
    [Child("Tree/Figure")] private ClipPlayer _treeAnim = null!;
    [Child("News")] private WishTopTips _topTips = null!;
    private ActivityData? actData;

    private static WishTreeMgr Manager => WishTreeMgr.Instance;

    protected override void OnAwake()
    {
        base.OnAwake();
        _helpBtn.OnClick += static () => UIManager.Open(WinID.UICommonHelpPanel,
            new UICommonHelpPanelParam(Language.GetText("WishTree.Help.Title"), Language.GetText("WishTree.Help.Content")));
        _rewardInfoBtn.OnClick += static () => UIManager.Open(WinID.WishTreeRewardRanking);
        _leftWishBtn.OnClick += () => Wish(0);
        _rightWishBtn.OnClick += () => Wish(1);
        _addBtn.OnClick += () => StartRoutine(ShowAddWishTreeBall());
        _treeBtn.OnClick += ShakeTree;
        _adBtn.OnClick += static () => SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.WishTreeBall);
        // An event with the shake clip's name brings the tree back to its idle loop; without this
        // it would stay on the shake.
        _treeAnim.OnEvent = (name, _) =>
        {
            if (name == Shake)
                _treeAnim.Play(Idle, loop: true);
        };
        // The film button shows just while the subsidy can pop up; missing data hides it as well.
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(SceneSubsidyNames.WishTreeBall, data => _adBtn.Node.SetActive(data?.IsCanPopup() == true), _adBtn.Node);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // The bars, the costs and Wish rely on this data, so nothing is registered or started
        // before it is there.
        if (Manager.wishTreeData is not { } data)
        {
            CloseWithoutParam();
            return;
        }
        AddListener(EventNames.CheckWishTreeTargetRewardStatus, _ => UpdateTargetSelf());
        AddListener(EventNames.UpdateWishTreeSelfProgress, _ => _selfProgressSlider.SetProgressValue(GetSelfCompleteValue(), true));
        AddListener(EventNames.UpdateWishTreeEntireProgress, _ => ShowEntireValue(isAnimated: true));
        AddListener(EventNames.WishTreeBallNumChange, OnWishTreeBallNumChange);
        AddListener(EventNames.WishTreeEntireRewardBroadcast, arg =>
        {
            if (arg is StaffWishTimesReward winner)
                _topTips.InsertNewMsgs([new TopMessage(winner)]);
        });
        InitView();
        StartRoutine(_topTips.Show());
        StartRoutine(UpdateEntireWishInfo());
        // Earlier winners feed the line at the start; InsertNewMsgs drops entries whose message is
        // empty.
        _topTips.InsertNewMsgs([.. data.StaffList.Select(static winner => new TopMessage(winner))]);
    }

    /// <summary>
    /// Runs on the manager, so the request goes on if this window closes meanwhile; hence the check
    /// before drawing.
    /// </summary>
    protected internal override void OnRenew() => Manager.StartRoutine(Manager.RequestWishTreeData(() =>
    {
        if (this.IsAlive())
            InitView();
    }));

    /// <summary>
    /// Used at opening and again at renewal, so it sets everything from the manager's present state
    /// and must bear being repeated. The free balls are offered each time while IsDailyFirst is
    /// set.
    /// </summary>
    private void InitView()
    {
        // Stays blank if the activity has no record, as no countdown is then started.
        _endTimeTxt.Content = "";
        actData = ActivityCenterMgr.Instance.GetActivityData(ActivityName.WishTree);
        if (actData is { } record)
            this.CountDown(_endTimeTxt, () => record.LeftSecond, write: StringUtils.SecondToHMS);
        _leftWishNumTxt.Content = Manager.GetLeftWishCost().ToString();
        _rightWishNumTxt.Content = Manager.GetRightWishCost().ToString();
        _leftWishTxt.Content = "/" + StringUtils.FormatLanguage("WishTree.WishButton.Tips", Manager.GetLeftWishTimes());
        _rightWishTxt.Content = "/" + StringUtils.FormatLanguage("WishTree.WishButton.Tips", Manager.GetRightWishTimes());
        ShowBalls();
        _treeAnim.Play(Idle, loop: true);
        UpdateSelfProgressSlider(false);
        UpdateTargetEntire();
        if (Manager.wishTreeData is { IsDailyFirst: true })
            UIManager.Open(WinID.WishTreeFreeRewardPopup);
    }

    private void ShowBalls()
    {
        // Both buttons take their look from whether the balls held cover their cost; Wish compares
        // again when pressed.
        long held = Manager.wishTreeData?.WishBall ?? 0;
        _wishBallNumTxt.Content = held.ToString();
        Utils.SetGreyStatusRecursively(_leftWishBtn.Node, held >= Manager.GetLeftWishCost());
        Utils.SetGreyStatusRecursively(_rightWishBtn.Node, held >= Manager.GetRightWishCost());
    }

    private void OnWishTreeBallNumChange(object? value)
    {
        // The number must arrive as a boxed long; null or a boxed int fails the pattern and is
        // ignored.
        if (value is not long held || Manager.wishTreeData is not { } data)
            return;
        data.WishBall = held;
        ShowBalls();
    }

    private void ShakeTree()
    {
        AudioPlayer.Play(AudioNames.WishTreeWish);
        _treeAnim.Play(Shake);
    }

    /// <param name="button">0 for one wish, 1 for many.</param>
    private void Wish(int button)
    {
        // No row for the button means there is nothing to wish with, and the press has no effect.
        if (Manager.ButtonRow(button) is not { } row)
            return;
        // Holding 5 balls for a row that costs 10 opens the buying dialog and sends no wish;
        // holding exactly 10 is enough.
        if (Manager.wishTreeData!.WishBall < row.WishBall)
        {
            StartRoutine(ShowAddWishTreeBall());
            return;
        }
        // The tree shakes right away and does not wait for the server's answer.
        ShakeTree();
        Manager.RequestWish(row.ID, rewards =>
        {
            // The answer can come after the window is gone or without rewards. The button for many
            // wishes adds no line of news here.
            if (button == 0 && rewards != null && this.IsAlive())
                _topTips.InsertNewMsgs([new TopMessage(rewards)]);
        });
    }

    private IEnumerator ShowAddWishTreeBall()
    {
        // The server's first product goes before the built-in one, which steps in when the data,
        // the list or the id is missing.
        string pid = Manager.wishTreeData?.Pids.FirstOrDefault() is { Length: > 0 } told ? told : UsualProduct;
        ProductItemData? _itemData = null;
        yield return PurchaseMgr.Instance.GetProductItemByProductId(pid, product => _itemData = product);
        if (_itemData == null)
        {
            Debug.Log(StringUtils.Format("{0} Not found product:{1}", Tag, ProductItemType.WishTreeBall));
            NetworkUtils.BadNetwork();
            yield break;
        }
        yield return UIManager.Instance.OpenWin(WinID.BuyMultipleDialog, OnBuyClosed, new BuyMultipleDialogParams(_itemData, ReportPlace));
    }

    private static void OnBuyClosed(object? result)
    {
        // A null result with too few balls for even the small wish leads on to the film, if it is
        // enabled. With 3 balls and a cost of 1 nothing follows. Missing data makes the comparison
        // false, so nothing follows then either.
        if (result == null && Manager.wishTreeData?.WishBall < Manager.GetLeftWishCost() && SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyNames.WishTreeBall))
            SceneSubsidyMgr.Instance.Trigger(SceneSubsidyNames.WishTreeBall);
    }
}
