/*
 * Sets up the raid view and moves its fixed scenery: the night, the bar with the cash king, the
 * thief and the islands. OnAwake collects the slots once into parallel lists and notes the resting
 * places; OnOpen then resets the result and fills in the king and the multiple for each raid. The
 * intro routines and HideTop move the scenery in and out from those stored positions. An island's
 * index is the same in each list and is what the choice, the reveal and the exit pass around.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The raid: three islands by night, under one of which the cash king sleeps.</summary>
public sealed partial class StealView : BattleView
{
    /// <summary>
    /// Heights of the top bar's anchored position, where 0 is fully shown. It waits at 320 and
    /// leaves to 400.
    /// </summary>
    private const float TopHiddenY = 320, TopGoneY = 400, AvatarScale = .92f;
    private const int KingNameLength = 12;

    [Child("Night")] private Group _night = null!;
    [Child("GuideImage")] private Node _guideImageTrans = null!;
    [Child("Top")] private Node _topTrans = null!;
    [Child("Top/Avatar")] private Node _avatarTrans = null!;
    [Child("Top/Avatar/Avatar")] private PlayerAvatar _playerAvatar = null!;
    [Child("Top/Name")] private Text _name = null!;
    [Child("Top/Money")] private Text _money = null!;
    [Child("Top/Multiple")] private Text _MultipleText = null!;
    [Child("Slots")] private Group _islandsCanvasGroup = null!;
    [Child("Thief")] private ClipPlayer _thiefAnimat = null!;
    private readonly List<Node> _islandNodeList = [], _containers = [], _effectContainers = [];
    private readonly List<Button> _buttonList = [];
    private readonly List<Vec2> _islandPositionList = [];
    /// <summary>
    /// The real place is read in OnAwake, before any animation has moved the avatar.
    /// </summary>
    private Vec2 _avatarOriginPosition = float.PositiveInfinity;
    private StealData? _stealData;
    private StealResultData? _stealResultData;
    /// <summary>
    /// Set once an island has been chosen or the dog has been sent; while true, no further choice
    /// is taken.
    /// </summary>
    private bool _isSelected;

    protected override void OnAwake()
    {
        base.OnAwake();
        _guideImageTrans.SetActive(false);
        _thiefAnimat.Node.SetActive(false);
        _topTrans.AnchoredPosition = (0, TopHiddenY);
        _avatarOriginPosition = _avatarTrans.AnchoredPosition;
        _avatarTrans.SetActive(false);
        // Counts up from "Slot0" and stops at the first missing name, so slots must be numbered
        // without a gap. A slot's number is thereby its index in the lists.
        for (int i = 0; _islandsCanvasGroup.Node.Find("Slot" + i) is { } slot; i++)
            AddSlot(slot, i);
        _petUseSkillView.SetOnDogSelCallback(OnUseDogSkill);
        _petUseSkillView.Node.SetActive(false);
    }

    private void AddSlot(Node slot, int index)
    {
        // Each slot needs children named Button, Container and Effect. Every list gets exactly one
        // entry per call, or the shared index would no longer match.
        var button = slot.Find("Button")!.Get<Button>()!;
        button.OnClick += () => OnButtonClick(index);
        GuideMgr.Instance.SetTarget(GuideTargetID.StealButton, button.Node, GuideTargetType.UI);
        _islandNodeList.Add(slot);
        _containers.Add(slot.Find("Container")!);
        _effectContainers.Add(slot.Find("Effect")!);
        _buttonList.Add(button);
        // The resting place, to which the exit animation returns the island.
        _islandPositionList.Add(slot.LocalPosition);
    }

    protected override void OnOpen(object? openParams)
    {
        // Both fields are set before the base class opens, so nothing it starts can see the
        // previous raid. Parameters of another type leave _stealData null, and the raid counts as
        // a multiple of 1.
        _stealResultData = null;
        _stealData = openParams as StealData;
        base.OnOpen(openParams);
        _night.Alpha = 0;
        SetCashKingInfo();
        // Must follow SetCashKingInfo, because the multiple is placed by the width of the money
        // text: a width of 100 puts it 112 to the right of the money's position.
        SetMultiple();
        BattleScreen.Enter(GameStateChannel.Steal);
    }

    private void SetCashKingInfo()
    {
        // Without a king the texts and the picture keep what they had.
        if (Global.UserData.WheelInfoData?.CashkingData is not { } king)
            return;
        _name.Content = Utils.ShortenNick(king.Name, KingNameLength);
        _money.Content = StringUtils.FormatNumberWithSplit(king.Money);
        _playerAvatar.SetPlayerData(king);
    }

    private void SetMultiple()
    {
        int multiple = _stealData?.Multiple ?? 1;
        _MultipleText.Node.SetActive(multiple > 1);
        _MultipleText.Content = "×" + multiple;
        _MultipleText.Node.LocalPosition = _money.Node.LocalPosition + (_money.PreferredWidth + 12, 0);
    }

    public IEnumerator ShowThiefAnimat()
    {
        AudioPlayer.Play(AudioNames.StealThiefSmile);
        AudioPlayer.Play(AudioNames.StealThiefGone, .6f);
        var thief = _thiefAnimat.Node;
        thief.SetActive(true);
        var mask = Global.IsNoviceGuide() ? ShowMaskBehind(thief) : null;
        // The thief's first child is the guide picture. It is shown only with the mask, in the
        // novice guide, but switched off at the end in either case.
        var guidePicture = thief.Children[0];
        if (mask != null)
        {
            guidePicture.SetActive(true);
            Tween.Sequence(guidePicture.ScaleTo(.9f, .3f), guidePicture.ScaleTo(1, .3f));
        }
        _thiefAnimat.Play("animation");
        // Holds the caller until the clip has ended; thief, picture and mask are cleared away
        // after that.
        yield return Wait.While(() => _thiefAnimat.IsPlaying);
        thief.SetActive(false);
        guidePicture.SetActive(false);
        mask?.Destroy();
    }

    private static Node ShowMaskBehind(Node thief)
    {
        var mask = UIManager.Instance.ShowBlackMask(thief.Parent!.Size).Node;
        mask.SetParent(thief.Parent);
        // One place before the thief among its siblings, so the thief is drawn over the mask. A
        // thief at 3 gives 2; at 0 the index stays 0 rather than going negative.
        mask.SiblingIndex = Math.Max(0, thief.SiblingIndex - 1);
        return mask;
    }

    public IEnumerator ShowTopAnimat()
    {
        _night.FadeTo(1, .5f);
        var start = WheelMgr.Instance.GetWheelCkAvatarPosition();
        // With a finite position the avatar flies from the wheel's picture, growing from .4 to
        // .92. Otherwise it simply comes down with the bar at its own place.
        if (float.IsFinite(start.X))
        {
            _avatarTrans.Position = start;
            _avatarTrans.Scale = .4f;
            _avatarTrans.MoveTo(_avatarOriginPosition, .6f);
            _avatarTrans.ScaleTo(AvatarScale, .6f);
        }
        _avatarTrans.SetActive(true);
        // The other movements run alongside; only the bar is waited for, and the guide image
        // appears once it has arrived.
        yield return _topTrans.MoveYTo(0, .6f);
        _guideImageTrans.SetActive(true);
    }

    private void HideTop()
    {
        _topTrans.MoveYTo(TopGoneY, .3f);
        // The avatar's height is counted from its own resting place, so the same distance is added
        // to that instead of using 400 directly.
        _avatarTrans.MoveYTo(_avatarOriginPosition.Y + TopGoneY, .3f);
        _guideImageTrans.SetActive(false);
    }
}
