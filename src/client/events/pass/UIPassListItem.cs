/*
 * Fills one level row of the pass with its gold and free rewards and answers clicks on either
 * track. SetItem is the way in: it stores the level and index, dresses the sprites, fills and fits
 * both reward rows, then sets corners, buttons, mask, icon, highlight and entry clips from
 * PassMgr's data. The corners have to be set before PlayEnter, which reads their visibility to
 * tell whether a reward waits. The click handlers are hooked up once in Awake and read the level
 * stored last, so a row can be filled again for another level.
 */
using System.Globalization;

namespace Snoutkin.Client;

/// <summary>One level in the list, with the rewards of both tracks.</summary>
public sealed partial class UIPassListItem : Component
{
    /// <summary>
    /// Event name with which a light clip reports its end; UIPassListItemTop listens for the same
    /// name.
    /// </summary>
    public const string FadeOutDone = nameof(FadeOutDone);

    [FromTemplate] private Sprite[] _backgroundSprite = [];
    [FromTemplate] private Sprite? _lockIcon = null;
    [FromTemplate] private Sprite? _checkIcon = null;
    [FromTemplate] private Sprite? _levelOpen = null;
    [FromTemplate] private Sprite? _levelStart = null;
    [FromTemplate] private Sprite? _levelClose = null;
    [FromTemplate] private Sprite? _lineSprite = null;
    [FromTemplate] private float _refreshListItemDelay = 0.15f;

    [Child("Background")] private Image _background = null!;
    [Child("Line")] private Image _lineImg = null!;
    [Child("Gold")] private ClipPlayer _passAnim = null!;
    [Child("Free")] private ClipPlayer _freeAnim = null!;
    [Child("Gold/Rewards")] private Node _passRewards = null!;
    [Child("Free/Rewards")] private Node _freeRewards = null!;
    [Child("Gold/Corner")] private Image _passCornerIconImg = null!;
    [Child("Free/Corner")] private Image _freeCornerIconImg = null!;
    [Child("Gold")] private Button _passRewardBtn = null!;
    [Child("Free")] private Button _freeRewardBtn = null!;
    [Child("Mask")] private Node _mask = null!;
    [Child("Light")] private ClipPlayer _yellowLightParentAnim = null!;
    [Child("Bottom")] private Image _yellowLightBottom = null!;
    [Child("Sweep")] private ClipPlayer _saoguangAnim = null!;
    [Child("Icon")] private Image _levelIcon = null!;
    [Child("Level")] private Text _levelText = null!;
    [Child("Here")] private Node _lineSeparate = null!;

    private List<UIPassRewardItem> _passItems = [], _freeItems = [];
    private PassLevelData? _levelData;
    private bool _initSkin;
    private int _index;

    public Template _rewardTemplate { get; set; } = null!;

    private static PassMgr Mgr => PassMgr.Instance;
    private static PassRuntimeData Data => Mgr.Data;

    protected override void Awake()
    {
        _passRewardBtn.OnClick += () => OnRewardClick(isFree: false);
        _freeRewardBtn.OnClick += () => OnRewardClick(isFree: true);
        // A taken reward stops reacting to clicks but keeps its normal look.
        _passRewardBtn.DisabledLook = _freeRewardBtn.DisabledLook = Look.Normal;
        _yellowLightParentAnim.OnEvent += (name, _) =>
        {
            if (name == FadeOutDone)
                _yellowLightParentAnim.Node.SetActive(false);
        };
    }

    /// <summary>Several rewards move together before they grow smaller.</summary>
    private static void FitRewards(Node track, List<UIPassRewardItem> items)
    {
        const float narrowest = 95, gap = 4;
        // Fill hides surplus icons instead of removing them, so only active ones count. With none
        // shown, the division and shown[0] below would fail.
        if (items.FindAll(static item => item.Node.ActiveSelf) is not { Count: > 0 } shown)
            return;
        // With a track 190 wide and 4 rewards, step is 47.5 and scale 0.5; with 2 rewards, step is
        // 95 and scale stays 1.
        float step = track.Size.X / shown.Count, scale = Math.Min(1, step / narrowest);
        track.Scale = scale;
        // The spacing counts in the track's unscaled units, hence step / scale. In the example
        // with 4 rewards that gives 95, so an icon 100 wide gets a spacing of -5 and overlaps its
        // neighbour.
        track.Get<HorizontalLayout>()!.Spacing = Math.Min(gap, step / scale - shown[0].Node.Size.X);
    }

    /// <param name="index">Its place in the list; the row of the flags has 0.</param>
    public void SetItem(PassLevelData levelData, int index)
    {
        (_levelData, _index) = (levelData, index);
        // Comes before any sprite is used, because it replaces the fields read below.
        SetupSkin();
        _lineImg.Sprite = _lineSprite;
        // The backgrounds take turns: with two of them, rows 0, 2 and 4 get the first. The check
        // keeps an empty array from causing a modulo by zero.
        if (_backgroundSprite.Length > 0)
            _background.Sprite = _backgroundSprite[index % _backgroundSprite.Length];
        // The shown number is one less than the index, so row 2 reads "1"; rows 0 and 1 hide the
        // text.
        _levelText.Content = (index - 1).ToString(CultureInfo.InvariantCulture);
        _levelText.Node.SetActive(index > 1);
        _passItems = UIPassRewardItem.Fill(_passRewards, _rewardTemplate, levelData.PassRewardData.RewardData!.GetRewardItemList());
        _freeItems = UIPassRewardItem.Fill(_freeRewards, _rewardTemplate, levelData.FreeRewardData.RewardData!.GetRewardItemList());
        FitRewards(_passRewards, _passItems);
        FitRewards(_freeRewards, _freeItems);
        ShowCorners();
        bool isReached = Data.IsReached(levelData);
        // A level not yet reached stays clickable, since OnRewardClick then explains what is
        // missing.
        _passRewardBtn.Interactable = !(isReached && levelData.GotPassReward);
        _freeRewardBtn.Interactable = !(isReached && levelData.GotFreeReward);
        _mask.SetActive(!isReached);
        ShowLevelIcon(isReached);
        ShowHighlight();
        PlayEnter(isReached);
        if (Data.IsLvUp && Mgr.IsPlayingBoostAction)
            OnUnlockLight(null);
    }

    private void SetupSkin()
    {
        string skin = SkinUIMgr.Instance.GetSkinName(ActivityName.Pass);
        // The flag is set only when the skin's images are ready, so a row filled too early tries
        // again at its next SetItem.
        if (_initSkin || skin.Length == 0 || !SkinUIMgr.Instance.IsSkinUIImagesReady(skin))
            return;
        _initSkin = true;
        _backgroundSprite = [.. _backgroundSprite.Select(static sprite => Dressed(sprite)!)];
        (_levelOpen, _levelClose, _levelStart, _lineSprite) = (Dressed(_levelOpen), Dressed(_levelClose), Dressed(_levelStart), Dressed(_lineSprite));

        // A sprite the skin does not have keeps the row's own one, and an unset field stays null.
        static Sprite? Dressed(Sprite? own) => (own == null ? null : SkinUIMgr.Instance.GetSpriteFromImages(ActivityName.Pass, own.Name)) ?? own;
    }

    /// <summary>The gold track shows its locks until it is bought, and while they spring open.</summary>
    private void ShowCorners()
    {
        bool isOpen = Data.PassUnlock && !Mgr.IsPlayingUnlockPassAction;
        // The lock shows whatever has been taken; the check mark shows only once the gold reward
        // is taken.
        ShowCorner(_passCornerIconImg, isOpen ? _checkIcon : _lockIcon, !isOpen || _levelData!.GotPassReward);
        ShowCorner(_freeCornerIconImg, _checkIcon, _levelData!.GotFreeReward);
    }

    private static void ShowCorner(Image corner, Sprite? sprite, bool isShown)
    {
        corner.Sprite = sprite;
        // The size follows the sprite, so it is set after the sprite changes.
        corner.SetNativeSize();
        corner.Node.SetActive(isShown);
    }

    private void ShowLevelIcon(bool isReached)
    {
        _levelIcon.Sprite = _index <= 1 ? _levelStart : isReached ? _levelOpen : _levelClose;
        _levelIcon.SetNativeSize();
    }

    private void ShowHighlight()
    {
        // At CurrentLevel 5, rows 0 to 5 have the light on, but only row 5 gets the bottom glow
        // and the separator. HideItemLight turns off both lights and leaves the separator.
        bool isCurrent = Data.CurrentLevel == _index;
        _yellowLightParentAnim.SetupPose();
        _yellowLightParentAnim.Node.SetActive(!Mgr.HideItemLight && Data.CurrentLevel >= _index);
        _yellowLightBottom.Node.SetActive(!Mgr.HideItemLight && isCurrent);
        _lineSeparate.SetActive(isCurrent);
    }

    private void PlayEnter(bool isReached)
    {
        if (Mgr.DontPlayListEnter)
        {
            _passAnim.Play("Reward_Empty");
            _freeAnim.Play("Reward_Empty");
            Idle(_passItems, false);
            Idle(_freeItems, false);
            return;
        }
        // A hidden corner means neither lock nor check mark, so on a reached level the reward is
        // there to be taken.
        Enter(_passAnim, _passItems, isReached && !_passCornerIconImg.Node.ActiveSelf, Data.PassUnlock);
        Enter(_freeAnim, _freeItems, isReached && !_freeCornerIconImg.Node.ActiveSelf, true);
    }

    private static void Enter(ClipPlayer track, List<UIPassRewardItem> items, bool isWaiting, bool mayJump)
    {
        track.Play(isWaiting ? "Reward_JinChang" : "Reward_JinChang_NotJump");
        Idle(items, isWaiting && mayJump);
    }

    private static void Idle(List<UIPassRewardItem> items, bool isJump) => items.ForEach(item => item.PlayIdle(isJump));

    private void OnRewardClick(bool isFree)
    {
        // Before the first SetItem there is no level, and a click does nothing. The checks below
        // run from the event's end through taken and unreached to the unbought gold track, and the
        // first that applies decides the tip.
        if (_levelData is not { } level)
            return;
        if (!Mgr.IsEventOnline)
        {
            TopTip.Show(Language.GetText("UIPass.ActEnd.Content"), 2);
            return;
        }
        if (isFree ? level.GotFreeReward : level.GotPassReward)
            return;
        if (!Data.IsReached(level))
        {
            PassMgr.ShowTips(Language.GetText("UIPass.GetMoreExpTips"));
            return;
        }
        if (!isFree && !Data.PassUnlock)
        {
            PassMgr.ShowTips(Language.GetText("UIPass.ActivePassTips"));
            EventCenter.Invoke(EventNames.PassActivePassTips);
            return;
        }
        var reward = (isFree ? level.FreeRewardData : level.PassRewardData).RewardData!;
        if (reward.RewardCount == 0)
            return;
        (isFree ? _freeAnim : _passAnim).Play("Reward_Receive");
        // Opening the popup does not mark the reward as taken; the level's flags are left
        // unchanged here.
        UIManager.Open(WinID.PassMedalGetRewardPopup, new PassMedalGetRewardPopupParams(level.ID, isFree, reward));
    }
}
