/*
 * Shows the row of days, the boxes for many days and the buttons to claim or to watch a video. The
 * state lies in MissionCenterMgr's DailyCheckInData, and the Refresh methods read it anew each
 * time, so it must be up to date before they run. Requests go through Ask, which keeps the loading
 * state active until they end. Their callbacks can come after the window has closed, so drawing is
 * guarded by IsAlive while rewards are shown regardless.
 */
using System.Collections;
using Newtonsoft.Json.Linq;

namespace Snoutkin.Client;

/// <summary>A reward for each day, and a box for many days.</summary>
public sealed class MissionCenterDailyCheckInView : Component
{
    /// <summary>
    /// A float, so that 15 days give .5 and not the 0 of a whole-number division.
    /// </summary>
    private const float AllDays = 30;
    private const float RewardDelay = .5f;
    private const string Subsidy = "signBoard";

    /// <summary>
    /// Days needed for each box, at the box's place. RefreshBoxes reads an entry for each box it
    /// draws, so a further box needs a further number here.
    /// </summary>
    private static readonly int[] daySumList = [8, 15, 22, 30];

    [Child("Buttons/Claim")] private Button _getRewardButton = null!;
    [Child("Buttons/Claim/Text")] private Text _getRewardText = null!;
    [Child("Buttons/Video")] private Button _adButton = null!;
    [Child("Buttons/Video/Container/Energy")] private Node _adEnergy = null!;
    [Child("Buttons/Video/Container/Coin")] private Node _adCoin = null!;
    [Child("Buttons/Video/Container/Text")] private Text _adText = null!;
    [Child("Days")] private Node _days = null!;
    [Child("Boxes/Bar/Fill")] private UIFillSlicedImage _sumDayProgress = null!;
    [Child("Boxes/Gifts")] private Node _gifts = null!;

    private List<MissionCenterDailyCheckInDayNode> _dayNodeList = [];
    private List<MissionCenterDailyCheckInGiftNode> _giftNodeList = [];

    private static MissionCenterDailyCheckInData Data => MissionCenterMgr.Instance.DailyCheckInData;

    protected override void Awake()
    {
        _dayNodeList = _days.GetAllInChildren<MissionCenterDailyCheckInDayNode>();
        _giftNodeList = _gifts.GetAllInChildren<MissionCenterDailyCheckInGiftNode>();
        _getRewardButton.OnClick += () => Ask(MissionCenterMgr.Instance.RequestGetDailyBonus(OnCheckedIn));
        _adButton.OnClick += static () => SceneSubsidyMgr.Instance.Trigger(Subsidy);
        // Locked until Refresh knows whether today is still open.
        Utils.SetButtonLocked(_getRewardButton, true);
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(Subsidy, OnSubsidy, _adButton.Node);
        for (int i = 0; i < _dayNodeList.Count; i++)
            _dayNodeList[i].SetDay(i + 1);
    }

    /// <summary>The door has asked before, so that there is something to see at once.</summary>
    protected override void OnEnable()
    {
        // Draws what is already known, then once more when the answer comes. Neither is animated,
        // since nothing has just been claimed.
        if (Data.RewardList.Count > 0)
            Refresh(hasAnimat: false);
        Ask(MissionCenterMgr.Instance.RequestDailyBonusData(reply =>
        {
            if (reply != null && this.IsAlive())
                Refresh(hasAnimat: false);
        }));
    }

    private static void Ask(IEnumerator request) => GameStateUtils.ActiveLoadingUntil(request);

    private void Refresh(bool hasAnimat)
    {
        Utils.SetButtonLocked(_getRewardButton, Data.IsCheckInToday);
        _getRewardText.Content = Language.GetText(Data.IsCheckInToday ? "MissionCenter.CheckIn.Tomorrow" : "MissionCenter.DailyCheckIn.Claim");
        RefreshDays(hasAnimat);
        RefreshBoxes();
    }

    private void RefreshDays(bool hasAnimat)
    {
        // Nodes and rewards may differ in number, and the shorter list sets the end. With a
        // CheckInCount of 3, places 0 to 2 are marked as claimed.
        for (int i = 0; i < Math.Min(_dayNodeList.Count, Data.RewardList.Count); i++)
        {
            _dayNodeList[i].SetReward(Data.RewardList[i], Data.RewardImgList[i]);
            _dayNodeList[i].SetClaimed(i < Data.CheckInCount, hasAnimat);
        }
    }

    private void RefreshBoxes()
    {
        // With 10 days counted the bar stands at a third, and the box for 15 days is told that 5
        // are left.
        _sumDayProgress.sliceFillAmount = Data.SumRewardDays / AllDays;
        for (int i = 0; i < Math.Min(_giftNodeList.Count, Data.SumRewardStatus.Count); i++)
            _giftNodeList[i].SetData(i + 1, daySumList[i], daySumList[i] - Data.SumRewardDays, (MissionCenterDailyCheckInGiftBoxStatus)Data.SumRewardStatus[i], ClaimBox);
    }

    private void OnCheckedIn(JToken? reply)
    {
        if (reply == null)
            return;
        // The event, the reward and the notice come before the check for IsAlive, as only the
        // drawing at the end needs the window.
        EventCenter.Invoke(EventNames.TaskProgressEvent, new TaskParams(TaskType.Sign, 1, 0));
        // The reward belongs to the player, whether this window is still there or not.
        Utils.DelayCall(() => Show(reply), RewardDelay);
        ActivityCenterMgr.Instance.GetActivityData(ActivityName.MissionEntrance)?.SetNoticeStatus(false);
        if (!this.IsAlive())
            return;
        // Reads Data and not the reply, so the check-in must already be entered there. Days marked
        // earlier do not pop again.
        Refresh(hasAnimat: true);
    }

    private static void Show(JToken reply) => new RewardDisplayInfo(JsonUtils.GetJson(JsonUtils.GetJson(reply, "data"), "reward")).Display();

    /// <summary>
    /// Only the boxes are redrawn, as the days do not change here. The reward is shown even if the
    /// window has closed in the meantime.
    /// </summary>
    private void ClaimBox(int box) => Ask(MissionCenterMgr.Instance.RequestGetLeijiBonus(box, reply =>
    {
        if (reply == null)
            return;
        if (this.IsAlive())
            RefreshBoxes();
        Show(reply);
    }));

    private void OnSubsidy(SceneSubsidyData? subsidy)
    {
        // No subsidy at all counts as one that cannot pop up: the button is hidden and its old
        // content stays unread.
        bool isThere = subsidy?.IsCanPopup() == true;
        _adButton.Node.SetActive(isThere);
        if (!isThere)
            return;
        var reward = subsidy!.RewardItemData;
        _adText.Content = reward == null ? "" : "+" + StringUtils.FormatBigNumber(reward.Num, 1);
        _adEnergy.SetActive(reward?.PropertyName == PropertyNames.Energy);
        _adCoin.SetActive(reward?.PropertyName == PropertyNames.Money);
        // The amount shows only beside an icon, and there are icons for energy and money alone.
        _adText.Node.SetActive(reward?.PropertyName is PropertyNames.Energy or PropertyNames.Money);
    }
}
