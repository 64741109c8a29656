/*
 * Plays the whole show of one RewardDisplayInfo, driven mostly by clip callbacks. OnOpen resets
 * the window, makes the hidden items and starts the fall; the end of that clip enables touch, a
 * press plays the opening clip, and an event inside it sends the items out. When the last has
 * landed, the button appears; its click closes the window, starts the collect effect and finishes
 * the info. _info, _box and _items belong to the current opening, so OnOpen sets them before
 * Appear runs.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A box that shakes until the player taps it; then the rewards spring out and fly to their counters.</summary>
public sealed partial class RewardDisplayBox : UIWin
{
    private const string Falling = "box1", Shaking = "box2", Opening = "box4", RewardsOut = "box_lizi";
    private const float ItemInterval = 0.15f, SpecialBoxOffset = -50;

    /// <summary>By the number of rewards; any others lie at the mouth of the box.</summary>
    private static readonly Vec2[][] _itemPositions =
    [
        [(0, 280)],
        [(-80, 280), (80, 280)],
        [(-140, 280), (0, 280), (140, 280)],
        [(-220, 280), (-80, 320), (80, 320), (220, 280)],
        [(-80, 380), (80, 380), (-160, 250), (160, 250), (0, 250)],
        [(-160, 380), (160, 380), (0, 380), (-160, 250), (160, 250), (0, 250)],
    ];

    [Child("Panel/Box")] private Node _boxContainer = null!;
    [Child("Panel/Box/Normal")] private ClipPlayer _normalBox = null!;
    [Child("Panel/Box/Special")] private ClipPlayer _specialBox = null!;
    [Child("Panel/Hint")] private Node _tapHint = null!;
    [Child("Panel/Burst")] private Particles _burst = null!;
    [Child("Panel/Items")] private Node _itemContainer = null!;
    [Child("Panel/Item")] private Template _itemTemplate = null!;
    [Child("Panel/Confirm")] private Button _confirmBtn = null!;
    [Child("Panel/Share")] private UICheckButton _shareToggle = null!;
    [Child("Panel/FbTip")] private Node _fbRewardTip = null!;
    [Child("Panel/RewardTip")] private Node _rewardTip = null!;
    [Child("Panel/GroupTip")] private Node _groupTip = null!;
    [Child("Panel/GroupTip/Group")] private GuardCardGroupItem _groupItem = null!;
    [Child("Panel/Title")] private Node _titleGo = null!;
    [Child("Panel/Title/Title")] private Text _titleText = null!;
    [Child("Panel/AssignedTitle")] private Text _assignedTitleText = null!;

    private readonly List<RewardDisplayItem> _items = [];
    private RewardDisplayInfo _info = new();
    private ClipPlayer _box = null!;
    private Routine? _shakeSound;
    /// <summary>
    /// The button's height as laid out, read once in OnAwake. ShowBox adds its offset to this value
    /// and not to the current height, or the offset would add up with each special box.
    /// </summary>
    private float _buttonHeight;
    private bool _isTouchEnabled;

    /// <summary>
    /// The hint follows the flag, so it is visible just while a press would open the box.
    /// </summary>
    private bool IsTouchEnabled
    {
        get => _isTouchEnabled;
        set
        {
            _isTouchEnabled = value;
            _tapHint.SetActive(value);
        }
    }

    /// <param name="needWaitClose">Go on only when the player has seen everything.</param>
    public static IEnumerator Show(RewardDisplayInfo info, bool needWaitClose = true, Action<object?>? onClose = null)
    {
        // The opening has to be awaited first: IsWinOpened could still be false before it, and the
        // wait below would end at once.
        yield return UIManager.Instance.OpenWin(WinID.RewardDisplayBox, onClose, info);
        if (needWaitClose)
            yield return Wait.While(static () => UIManager.Instance.IsWinOpened(WinID.RewardDisplayBox));
    }

    /// <summary>
    /// Row length - 1 holds the layout for that many rewards: index 1 of 3 reads
    /// _itemPositions[2][1], which is (0, 280). With seven rewards there is no row, so each of them
    /// gets 0.
    /// </summary>
    public static Vec2 GetRewardItemPosition(int index, int length) =>
        length >= 1 && length <= _itemPositions.Length && index >= 0 && index < length ? _itemPositions[length - 1][index] : 0;

    /// <summary>
    /// Excludes IsRewardTipShow, which asks for the opposite isFbReward; a guard card reward rules
    /// out both.
    /// </summary>
    public bool IsFBRewardTipShow() => _info is { isFbReward: true, isGuardCardReward: false };
    public bool IsRewardTipShow() => _info is { isFbReward: false, isGuardCardReward: false, titleStr: null, assignedTitle: "" };

    protected override void OnAwake()
    {
        base.OnAwake();
        Node.GetOrAdd<PointerHandle>().PointerEventCallback = pointer =>
        {
            // A mouse that only comes by must not open it.
            if (pointer.EventType == PointEventType.Down)
                OpenBox();
        };
        _confirmBtn.OnClick += OnButtonClick;
        _buttonHeight = _confirmBtn.Node.LocalPosition.Y;
        GuideMgr.Instance?.SetTarget(GuideTargetID.RewardBoxSpineContainer, _boxContainer, GuideTargetType.UI);
        // Both boxes share the handlers, which act on _box; ShowBox chooses which of the two that
        // is.
        foreach (var box in (ReadOnlySpan<ClipPlayer>)[_normalBox, _specialBox])
            (box.OnComplete, box.OnEvent) = (OnClipComplete, OnClipEvent);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // An empty info stands in for missing or foreign parameters, so later steps need no null
        // check on _info; its RewardData is null and yields no items.
        _info = openParams as RewardDisplayInfo ?? new RewardDisplayInfo();
        ShowTips();
        AudioPlayer.Play(AudioNames.PanelOpen);
        ShowBox();
        MakeItems();
        StartRoutine(Appear());
    }

    private void ShowTips()
    {
        _fbRewardTip.SetActive(IsFBRewardTipShow());
        _rewardTip.SetActive(IsRewardTipShow());
        _groupTip.SetActive(_info.isGuardCardReward);
        if (_info is { isGuardCardReward: true, groupItemData: { } group })
            _groupItem.SetData(group);
        _titleGo.SetActive(_info.titleStr != null);
        _titleText.Content = _info.titleStr ?? "";
        _assignedTitleText.Content = _info.assignedTitle;
    }

    /// <summary>
    /// Undoes what an earlier opening may have left behind: a button disabled by its click, a
    /// visible burst, a ticked share toggle.
    /// </summary>
    private void ShowBox()
    {
        IsTouchEnabled = false;
        _shareToggle.SetCheckBtnStatus(false);
        _shareToggle.Node.SetActive(false);
        _confirmBtn.Node.SetActive(false);
        _confirmBtn.Interactable = true;
        _confirmBtn.Node.LocalPosition = (_confirmBtn.Node.LocalPosition.X, _buttonHeight + (_info.IsPlaySpecialBox ? SpecialBoxOffset : 0));
        _box = _info.IsPlaySpecialBox ? _specialBox : _normalBox;
        _normalBox.Node.SetActive(!_info.IsPlaySpecialBox);
        _specialBox.Node.SetActive(_info.IsPlaySpecialBox);
        // Adds the Group that Appear fetches without a null check, and hides the box until then.
        _box.Node.GetOrAdd<Group>().Alpha = 0;
        _burst.Node.SetActive(false);
    }

    private void MakeItems()
    {
        _items.Clear();
        _itemContainer.DestroyChildren(now: true);
        foreach (var reward in _info.RewardData?.GetRewardItemList() ?? [])
        {
            var item = _itemTemplate.Create<RewardDisplayItem>(_itemContainer);
            item.SetRewardItemData(reward);
            _items.Add(item);
        }
    }

    /// <summary>The box is seen a moment after its fall has begun, so that nobody sees where it starts.</summary>
    private IEnumerator Appear()
    {
        _box.SetupPose();
        _box.Play(Falling);
        yield return Yielders.GetWaitForSeconds(0.2f);
        _box.Node.Get<Group>()!.Alpha = 1;
    }

    /// <summary>
    /// Touch is enabled only after the fall, so an early press does nothing. The end of the opening
    /// clip matches neither case and therefore schedules no further shake sound.
    /// </summary>
    private void OnClipComplete(string clip)
    {
        if (clip == Falling)
        {
            IsTouchEnabled = true;
            _box.Play(Shaking, loop: true);
        }
        if (clip is Falling or Shaking)
            PlayShakeSound(2, again: true);
    }

    /// <summary>
    /// Holds one waiting sound at a time, since each call stops the one before. With again set, a
    /// delay of 2 gives sounds after about 2 and 2.3 seconds; the second call passes false, which
    /// ends the chain.
    /// </summary>
    private void PlayShakeSound(float delay, bool again)
    {
        Utils.StopDelayCall(_shakeSound);
        _shakeSound = Utils.DelayCall(() =>
        {
            AudioPlayer.Play(AudioNames.RewardDisplayBoxShake);
            if (again)
                PlayShakeSound(0.3f, again: false);
        }, delay);
    }

    private void OpenBox()
    {
        if (!IsTouchEnabled)
            return;
        // Turned off before the clip starts, so that a second press cannot restart the opening.
        IsTouchEnabled = false;
        _box.Play(Opening);
        // This also cancels the shake sound that may still be waiting.
        PlayShakeSound(0.1f, again: false);
    }

    private void OnClipEvent(string name, string _)
    {
        if (name != RewardsOut)
            return;
        AudioPlayer.Play(AudioNames.OpenNextReward_BoxOpen);
        _burst.Node.SetActive(true);
        _burst.Play();
        // Shared by all the callbacks below as a count of items still on their way. Three items
        // start after 0, 0.15 and 0.3 seconds; each landing takes one off, and the one that
        // reaches 0 shows the buttons.
        int left = _items.Count;
        for (int i = 0; i < _items.Count; i++)
            _items[i].PlayAppearAnimat(GetRewardItemPosition(i, _items.Count), i * ItemInterval, () =>
            {
                if (--left == 0)
                    ShowButtons();
            });
        // Without items no callback comes, and the player would be left with no button to close
        // the window.
        if (left == 0)
            ShowButtons();
    }

    /// <summary>
    /// The share toggle is offered only if there is something to call. The button grows from 0.2
    /// past its size to 1.12, dips to 0.96 and rests at 1, in 0.36 seconds altogether.
    /// </summary>
    private void ShowButtons()
    {
        _shareToggle.Node.SetActive(_info.onShareCallback != null);
        var button = _confirmBtn.Node;
        button.SetActive(true);
        button.Scale = 0.2f;
        Tween.Sequence(button.ScaleTo(1.12f, 0.16f), button.ScaleTo(0.96f, 0.1f), button.ScaleTo(1, 0.1f));
    }

    /// <summary>The request is over when the last thing has reached its counter.</summary>
    private void OnButtonClick()
    {
        // The window stays open until the delayed call runs, so a second click in between must not
        // share or collect again.
        if (!_confirmBtn.Interactable)
            return;
        _confirmBtn.Interactable = false;
        // Held in a local because the delayed call and the collect effect outlive this opening,
        // while _info changes with the next one.
        var info = _info;
        bool isShared = info.onShareCallback != null && _shareToggle is { IsChecked: true, Node.IsActive: true };
        if (isShared)
            info.onShareCallback!();
        // After a share the window stays for another 0.1 seconds. The effect is started on
        // CoroutineProxy, not on this window, which is closed by then, and it receives Finish as
        // its callback.
        Utils.DelayCall(() =>
        {
            CloseWithoutParam();
            CoroutineProxy.Start(CommonAnimationHelper.Instance.PlayCollectEffect(info.RewardData?.GetRewardItemList() ?? [], () => info.Finish()));
        }, isShared ? 0.1f : 0);
    }

    /// <summary>
    /// Stops the waiting sound so that it does not play after the window has gone. If the close
    /// came from OnButtonClick, the button passed on here is already not interactable.
    /// </summary>
    protected override void OnClose()
    {
        base.OnClose();
        Utils.StopDelayCall(_shakeSound);
        RewardMgr.EndUnlessTaken(_info, _confirmBtn);
    }
}
