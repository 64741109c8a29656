/*
 * Runs the toy shop around the draw: stock, shelf, price and the wait for a free draw. Opening or
 * renewing asks the server through Ask, and a good answer leads to InitView, which fills the
 * texts, resets the stage and starts the countdown; a failed one closes the window. Store and Data
 * read the manager's current objects at each use, so the refresh methods only copy them to the
 * screen.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The toy shop: three balls to choose from, the shelf with the player's toys, and what toys grow with.</summary>
public sealed partial class UIPetToyView : UIWin
{
    [Child("Panel/CloseButton")] private Button _closeBtn = null!;
    [Child("Panel/Content/Wands")] private PointerHandle _magicSticksBtn = null!;
    [Child("Panel/Content/Puppets")] private PointerHandle _muppetBtn = null!;
    [Child("Panel/Content/Wands/Text")] private Text _magicSticksNumText = null!;
    [Child("Panel/Content/Puppets/Text")] private Text _muppetNumText = null!;
    [Child("Panel/Content/ItemTips")] private Node _itemTipsNode = null!;
    [Child("Panel/Content/Toys")] private Node _petToyListBtns = null!;
    [Child("Panel/Content/Price")] private Group _diamondDisplayNode = null!;
    [Child("Panel/Content/Price/Free")] private Node _freeTips = null!;
    [Child("Panel/Content/Price/Diamonds")] private Node _diamondTips = null!;
    [Child("Panel/Content/Price/Diamonds/Text")] private Text _diamondText = null!;
    [Child("Panel/Content/Price/Diamonds/Time")] private Text _cdTimeText = null!;
    /// <summary>
    /// Position i is taken to hold toy i + 1, both for the guide's target and for the flight of a
    /// prize, so the order on the shelf matters.
    /// </summary>
    private List<UIPetToyListBtn> _toyButtons = [];
    private bool _isGuiding;
    private Routine? _tickLoop;

    private static PetToyStoreInfo Store => PetMgr.Instance.ToyStoreData;
    private static PetRuntimeData Data => PetMgr.Instance.Data;

    protected override void OnAwake()
    {
        base.OnAwake();
        this.Hear(EventNames.PetToyGuideEvent, OnGuide);
        _toyButtons = _petToyListBtns.GetAllInChildren<UIPetToyListBtn>();
        _closeBtn.OnClick += HandlerForBackButton;
        _magicSticksBtn.PointerEventCallback = pointer => OnItemPressed(pointer, _magicSticksBtn.Node);
        _muppetBtn.PointerEventCallback = pointer => OnItemPressed(pointer, _muppetBtn.Node);
        foreach (var button in _toyButtons)
            button.SetOnClickedCallback(OnToyTapped);
        // Must come before the guide targets below, because it fills _ballButtons.
        BindDraw();
        var guides = GuideMgr.Instance;
        guides.SetTarget(GuideTargetID.PetToyCloseBtn, _closeBtn.Node, GuideTargetType.UI);
        guides.SetTarget(GuideTargetID.PetBallRight, _ballButtons[(int)PetToySelectType.Right].Node, GuideTargetType.UI);
        guides.SetTarget(GuideTargetID.PetToyBtn, _toyButtons[PetIds.Dog - 1].Node, GuideTargetType.UI);
    }

    protected override void OnWinDisable()
    {
        _itemTipsNode.SetActive(false);
        // Ends a draw that is cut short, which also lifts the input block that waits for this
        // flag.
        _isOnAction = false;
    }

    /// <summary>
    /// Anything but a boxed true, null included, ends the guided state.
    /// </summary>
    private void OnGuide(object? isGuiding) => _isGuiding = isGuiding is true;

    /// <summary>
    /// The close button uses this too, so a guided player can leave by neither way.
    /// </summary>
    public override void HandlerForBackButton()
    {
        if (!_isGuiding)
            CloseWithoutParam();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _isGuiding = false;
        _diamondDisplayNode.Alpha = 0;
        _diamondDisplayNode.FadeTo(1, 1).After(.5f);
        Ask();
    }

    protected internal override void OnRenew() => Ask();

    private void Ask() => PetMgr.Instance.GetToyInfo((isDone, _) =>
    {
        // The answer may come after the window was closed or destroyed; then there is nothing to
        // fill or close.
        if (!this.IsAlive() || !IsOpened)
            return;
        if (isDone)
            InitView();
        else
            CloseWithoutParam();
    });

    private void InitView()
    {
        _diamondText.Content = StringUtils.FormatLanguage("Pet.Toy.Pick", Store.costDiamond);
        RefreshItems();
        ResetStage();
        StartCountdown();
    }

    private void RefreshItems()
    {
        _magicSticksNumText.Content = Data.ToyItemCountMagicSticks.ToString();
        _muppetNumText.Content = Data.ToyItemCountMuppet.ToString();
        foreach (var button in _toyButtons)
            button.RefreshView();
    }

    /// <summary>
    /// The old loop is stopped first, since both InitView and a free draw come here and two loops
    /// would write the same texts.
    /// </summary>
    private void StartCountdown()
    {
        _tickLoop?.Stop();
        _tickLoop = StartRoutine(Countdown());
    }

    private IEnumerator Countdown()
    {
        while (true)
        {
            int left = Store.leftTime;
            // Exactly one of the two signs is on: at 1 second left the price still shows, at 0 the
            // free sign does.
            _freeTips.SetActive(left < 1);
            _diamondTips.SetActive(left > 0);
            if (left <= 0)
            {
                // The free draw is granted locally when the time is up, without asking the server
                // again. OnBallTapped reads this count, and the loop has nothing left to do.
                Store.SetFreeCount(1);
                yield break;
            }
            _cdTimeText.Content = StringUtils.FormatLanguage("Pet.Toy.Free.Time", Utils.GetCountdownString(left, "hh:mm:ss"));
            yield return Yielders.GetWaitForSeconds(1);
        }
    }

    /// <summary>
    /// The tip shows only while the counter is held. It is moved before it appears, and events
    /// other than these three leave it alone.
    /// </summary>
    private void OnItemPressed(PointEventData pointer, Node counter)
    {
        if (pointer.EventType is PointEventType.Down)
            _itemTipsNode.Position = counter.Position;
        if (pointer.EventType is PointEventType.Down or PointEventType.Up or PointEventType.Cancel)
            _itemTipsNode.SetActive(pointer.EventType == PointEventType.Down);
    }

    private void OnToyTapped(int toyId)
    {
        // The pattern rejects both a toy without data and one at level 0; each gets the hint that
        // it is locked.
        if (Data.GetPetToyData(toyId) is not { Level: >= 1 } toy)
            TopTip.Show(Language.GetText("Pet.Toy.Unlock"));
        else
            UIManager.Open(WinID.UIPetToyUpgradeView, toy, _ =>
            {
                // An upgrade may have changed both the stock and the toy's stars, so the whole
                // shelf is read again.
                if (this.IsAlive())
                    RefreshItems();
            });
    }
}
