/*
 * Shows milestones as boxes on the two bars and handles presses on them. The base class keeps the
 * milestone and its status: SetItem and the status event both lead to SetStatus, which asks
 * GetNewStatus and calls the subclass's Draw on a change. A press then acts on the status last
 * drawn, opening the reward panel or showing a bubble. The subclasses differ in how they look and
 * in the rewards shown, and the shared milestone also looks up its winner.
 */
namespace Snoutkin.Client;

public enum WishTreeTargetBoxStatus { None = 0, HasGet = 1, CanGet = 2, NextTarget = 3, CanNotGet = 4 }

/// <summary>A box on one of the tree's bars. A press takes its reward or shows what it will be.</summary>
public abstract class WishTreeTargetItemBase : Component
{
    [Child("Count")] private Text _countText = null!;
    [Child("Press")] private PointerHandle _press = null!;
    [Child("Reward")] private TapShowItem _tapShowReward = null!;
    private WishTreeTargetBoxStatus _status;

    /// <summary>
    /// Starts as an empty milestone, so an event heard before SetItem has something to compare
    /// with.
    /// </summary>
    protected WishTimesRewardBase _targetInfo { get; private set; } = new();
    protected int _index { get; private set; }
    protected abstract WishTreeTargetType _type { get; }

    protected override void Awake()
    {
        _press.PointerEventCallback += OnPointer;
        _tapShowReward.Node.SetActive(false);
        this.Hear(EventNames.WishTreeUpdateTargetRewardStatus, OnGetTargetRewardResult);
    }
    public void SetItem(WishTimesRewardBase milestone, int index)
    {
        (_targetInfo, _index) = (milestone, index);
        _countText.Content = StringUtils.FormatLanguage("WishTree.WishTimes", milestone.WishTimes);
        SetStatus();
    }

    private void OnGetTargetRewardResult(object? arg)
    {
        // Just the id is compared, not the type. A box with the same id on the other bar merely
        // reads its own state again and redraws if that has changed.
        if (arg is WishTreeUpdateParams update && update.id == _targetInfo.ID)
            SetStatus();
    }

    /// <summary>
    /// The order matters: a taken milestone is reached too, so Status has to be tested before
    /// IsReach.
    /// </summary>
    protected virtual WishTreeTargetBoxStatus GetNewStatus() => _targetInfo switch
    {
        { Status: true } => WishTreeTargetBoxStatus.HasGet,
        { IsReach: true } => WishTreeTargetBoxStatus.CanGet,
        _ => WishTreeTargetBoxStatus.CanNotGet,
    };

    private void SetStatus()
    {
        var status = GetNewStatus();
        // _status starts as None, which GetNewStatus does not return, so the first call gets past
        // this and draws.
        if (status == _status)
            return;
        _status = status;
        // The bubble promises a reward still to come and would be out of date after the change.
        _tapShowReward.HideImmediately();
        Draw(status);
    }

    protected abstract void Draw(WishTreeTargetBoxStatus status);

    /// <summary>Fills the bubble.</summary>
    protected abstract void ShowReward();

    private void OnPointer(PointEventData pointer)
    {
        if (pointer.EventType != PointEventType.Down)
            return;
        // A box that can be taken opens the panel, which does the claiming; one not yet reached
        // shows its bubble. A taken one does nothing.
        if (_status == WishTreeTargetBoxStatus.CanGet)
            UIManager.Open(WinID.WishTreeTargetRewardPanel, new WishTreeTargetRewardPanelParams(_targetInfo.ID, _type, _targetInfo.Rewards));
        else if (_status == WishTreeTargetBoxStatus.CanNotGet)
        {
            ShowReward();
            _tapShowReward.Show();
        }
    }
}

/// <summary>A milestone of the player alone.</summary>
public sealed class WishTreeTargetItemSelf : WishTreeTargetItemBase
{
    [Child("Box")] private ClipPlayer _box = null!;
    [Child("Hook")] private Node _hookGO = null!;
    [Child("Reward/Ground/Item")] private RewardPreviewItem _rewardItem = null!;

    protected override WishTreeTargetType _type => WishTreeTargetType.Self;

    protected override void Draw(WishTreeTargetBoxStatus status)
    {
        _hookGO.SetActive(status == WishTreeTargetBoxStatus.HasGet);
        _box.Play(status == WishTreeTargetBoxStatus.CanGet ? "Active" : "Idle", loop: true);
    }

    /// <summary>
    /// The bubble has room for one item, so the first reward stands for the milestone.
    /// </summary>
    protected override void ShowReward() => _rewardItem.SetItem(_targetInfo.Rewards.FirstOrDefault());
}

/// <summary>A milestone of all players together: a box until somebody wins it, then the winner's picture.</summary>
public sealed class WishTreeTargetItemEntire : WishTreeTargetItemBase
{
    private static readonly string[] _boxAnimNameList = ["green", "blue", "purple", "red"];

    [Child("Avatar")] private PlayerAvatar _avatar = null!;
    [Child("Avatar/Button")] private Button _headBtn = null!;
    [Child("Box")] private ClipPlayer _boxAnim = null!;
    [Child("Press")] private HitArea _boxRaycast = null!;
    [Child("Reward/Ground/RewardRow")] private RewardTipsView _rewards = null!;
    /// <summary>
    /// Filled when the winner's picture is first drawn, and read by ShowWinner to choose the
    /// profile window.
    /// </summary>
    private StaffWishTimesReward? playInfo;
    private PlayerBaseData _baseData = new();

    protected override WishTreeTargetType _type => WishTreeTargetType.Entire;

    protected override void Awake()
    {
        base.Awake();
        _headBtn.OnClick += ShowWinner;
    }

    /// <summary>
    /// An entry without a UID has no winner yet and does not count.
    /// </summary>
    private StaffWishTimesReward? Winner => WishTreeMgr.Instance.wishTreeData?.StaffList.Find(stage => stage.ID == _targetInfo.ID && stage.UID.Length > 0);

    /// <summary>
    /// A milestone won by somebody else is closed to this player, whatever its own flags say. The
    /// player's own win goes through the base rules and stays a box until the reward is taken.
    /// </summary>
    protected override WishTreeTargetBoxStatus GetNewStatus() => Winner is { IsMine: false } ? WishTreeTargetBoxStatus.HasGet : base.GetNewStatus();

    protected override void Draw(WishTreeTargetBoxStatus status)
    {
        bool isBox = status != WishTreeTargetBoxStatus.HasGet;
        // Box and picture take turns, and the box's press area goes off with it so that it does
        // not catch presses meant for the picture.
        _boxRaycast.RaycastTarget = isBox;
        _boxAnim.Node.SetActive(isBox);
        _avatar.Node.SetActive(!isBox);
        // The clip is named by state and place: index 2 gives "loop_purple" while waiting and
        // "click_purple" when it can be taken. From index 3 on, boxes are red.
        if (isBox)
            _boxAnim.Play(StringUtils.Format("{0}_{1}", status == WishTreeTargetBoxStatus.CanGet ? "click" : "loop", _boxAnimNameList[Math.Clamp(_index, 0, 3)]), loop: true);
        else if ((playInfo ??= Winner) is { } winner)
            ShowHead(winner);
    }

    private void ShowHead(StaffWishTimesReward winner)
    {
        // Photo holds either the number of a built-in head or a picture's address. "12" gives head
        // 12 and no address; other text gives head 0 and is used as the address.
        bool isBuiltIn = int.TryParse(winner.Photo, out int head);
        _baseData = new PlayerBaseData
        {
            Uid = int.TryParse(winner.UID, out int uid) ? uid : 0, Name = winner.Player, PicFrameId = (int)winner.PicFrameId,
            HeadDefaultId = head, HeadUrl = isBuiltIn ? "" : winner.Photo,
        };
        _avatar.SetPlayerData(_baseData);
    }

    private void ShowWinner() => CoroutineProxy.Start(playInfo is { IsMine: true }
        ? UIManager.Instance.OpenWin(WinID.UserProfilePanel)
        : UIManager.Instance.OpenWin(WinID.OtherUserProfilePanel, null, _baseData));

    protected override void ShowReward() => _rewards.SetData(_targetInfo.Rewards);
}
