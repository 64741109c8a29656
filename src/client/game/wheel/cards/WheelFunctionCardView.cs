/*
 * Runs the card button and the animation that puts a chosen card into the wheel. A tap hides the
 * event view, opens the panel and moves this node to its open place. The panel answers with one of
 * two events: FunctionCardStoreEvent puts the card in use, closes the slot and changes the wheel,
 * while FunctionCardCancelEvent only moves the node back. _isCardNodeOpen is true from the tap
 * until either way is finished.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>The card button on the rim of the wheel. It opens the panel, and takes the card that was chosen there.</summary>
public sealed class WheelFunctionCardView : Component
{
    private const string CardPath = "Assets/FunctionCard/FunctionCardItem", SpinePath = "Assets/FunctionCard/WheelFunctionCardSpine";
    private static readonly Vec2 OpenPlace = (0, -90);

    private bool _isCardNodeOpen;
    private FunctionCardItem? _cardItem;
    private ClipPlayer? _cardSkeleton;
    private Button _cardBtn = null!;
    private float _lastY;
    private Tween? _btnTween;

    protected override void Awake()
    {
        _cardBtn = Node.Find("Button")!.Get<Button>()!;
        _cardBtn.OnClick += OnCardBtnClickHandle;
        // The resting height must be read before the button starts to bob, as each bob is measured
        // from it.
        _lastY = _cardBtn.Node.AnchoredPosition.Y;
        StartRoutine(LoadResource());
        PlayButton();
        this.Hear(EventNames.FunctionCardStoreEvent, OnFunctionCardStoreHandle);
        this.Hear(EventNames.FunctionCardCancelEvent, OnFunctionCardCancelHandle);
    }

    /// <summary>The button bobs as long as it has something to offer.</summary>
    public void PlayButton()
    {
        // Two loops on one button would pull against each other, so the old one ends first. One
        // round takes 1.5 + 2 + 0.5 = 4 seconds.
        _btnTween?.Kill();
        var button = _cardBtn.Node;
        _btnTween = Tween.Sequence(
            button.MoveYTo(_lastY + 9, 1.5f), button.MoveYTo(_lastY - 3, 2), button.MoveYTo(_lastY, 0.5f)).Loop();
    }

    public void OnFunctionCardNumChangeHandle(int count)
    {
        if (count > 0)
            PlayButton();
        else
            _btnTween?.Kill();
    }

    private IEnumerator LoadResource()
    {
        // The pictures come first, because a card face takes its sprites from these assets when it
        // is filled.
        yield return Global.Assets.LoadFunctionCardAssets();
        yield return StoreCardItrm();
        yield return FunctionCardSkeleton();
    }

    private IEnumerator StoreCardItrm() => GlobalAssets.LoadAsset<Template>(CardPath, template =>
    {
        // If the prefab does not load, the field stays null and the slot later closes without
        // showing a card.
        _cardItem = template?.Create(Node).Get<FunctionCardItem>();
        if (_cardItem == null)
            return;
        (_cardItem.Node.LocalPosition, _cardItem.Node.Scale) = ((0, -210), 0.35f);
        _cardItem.Node.SetActive(false);
    });

    private IEnumerator FunctionCardSkeleton() => GlobalAssets.LoadAsset<Template>(SpinePath, template =>
    {
        // Placed beside the disc rather than under this node, so it does not move along when the
        // slot opens and closes.
        _cardSkeleton = template?.Create(Node.Parent?.Find("DiscNode")).Get<ClipPlayer>();
        if (_cardSkeleton == null)
            return;
        _cardSkeleton.OnComplete = _ => _cardSkeleton.Node.SetActive(false);
        _cardSkeleton.Node.SetActive(false);
    });

    private void OnCardBtnClickHandle()
    {
        Debug.Log("[WheelFunctionCardView] OnCardBtnClickHandle");
        EventCenter.Invoke(EventNames.SetWheelEventViewVisibleEvent, false);
        StartRoutine(OpenFunctionCardPanel());
    }

    private IEnumerator OpenFunctionCardPanel()
    {
        // Set before the waiting starts. If a cancel arrives while the panel is still loading, the
        // flag is false again by the time the node is placed, and the node goes to zero instead of
        // staying open.
        _isCardNodeOpen = true;
        if (Global.Assets.FunctionCardAssets == null)
            yield return Global.Assets.LoadFunctionCardAssets();
        yield return UIManager.Instance.OpenWin(WinID.FunctionCardPanel);
        Node.LocalPosition = _isCardNodeOpen ? OpenPlace : Vec2.Zero;
    }

    private void OnFunctionCardStoreHandle(object? args)
    {
        if (args is not FunctionCardData data)
            return;
        // The card counts as in use from here, before the animation, so its countdown already
        // runs.
        FunctionCardMgr.Instance.UsingCardData = data;
        StartRoutine(CardSlotClose(data));
    }

    /// <summary>The wheel swallows the card, and its slots change.</summary>
    private IEnumerator CardSlotClose(FunctionCardData data)
    {
        if (_cardItem != null)
        {
            _cardItem.Node.SetActive(true);
            _cardItem.SetData(data, true);
        }
        yield return Yielders.GetWaitForSeconds(0.05f);
        // From the open place at -90 the node dips to -110 and then springs up to 0, its closed
        // place.
        yield return Tween.Sequence(Node.MoveYTo(-110, 0.1f), Node.MoveYTo(0, 0.15f));
        _isCardNodeOpen = false;
        _cardItem?.Node.SetActive(false);
        EventCenter.Invoke(EventNames.SetWheelEventViewVisibleEvent, true);
        PlaySkeleton();
    }

    private void PlaySkeleton()
    {
        // The clip may never have loaded, or may have gone with the disc. The slots must change in
        // either case, so that call stands outside the check.
        if (_cardSkeleton.IsAlive())
        {
            _cardSkeleton.Node.SetActive(true);
            _cardSkeleton.Play("work2");
        }
        // Reads the card in use afresh; if it was cancelled during the animation, the wheel stays
        // as it is.
        FunctionCardMgr.Instance.ReplaceWheelItems();
    }

    private void OnFunctionCardCancelHandle(object? _)
    {
        if (!_isCardNodeOpen)
            return;
        _isCardNodeOpen = false;
        Node.LocalPosition = Vec2.Zero;
    }
}
