/*
 * Turns a finger on a tool into press, move and release messages for the handler given to Init,
 * and later plays the tool's use on the blocks it is told to open. A press with a stock sets
 * _isMoving, Update reports each change of place, and Drop ends the drag. PlayUsePropAnimation
 * then runs the clip, whose event calls OnAnimEvent, and this opens the blocks through the
 * caller's callback. Subclasses give names, sound and, where needed, their own way of opening.
 * With an empty stock the button offers an advert or a purchase instead.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>A tool of the miner: press it, drag it to the ice, let go. An empty one offers to fill itself.</summary>
[With(typeof(Image))]
public abstract class CoinMinerPropBtn : Component, IPointerDown, IPointerUp, IPointerClick, IPointerCancel, IDragHandler
{
    protected const string logTag = "[CoinMinerPropBtn]", UseClip = "use";

    /// <summary>Nothing can be dug there: who loses the finger drops nothing.</summary>
    private static readonly Vec2 Nowhere = -10_000;

    /// <summary>
    /// Offset from a block's origin, in its local units, at which clips and hits are placed and
    /// rockets aim.
    /// </summary>
    private static readonly Vec2 BlockMiddle = (50, 50);

    [Child("Icon")] private Image _icon = null!;
    [Child("Buy")] private Node _buyIcon = null!;
    [Child("Count")] private Node _count = null!;
    [Child("Count/Text")] private Text _numText = null!;
    [Child("Anim")] private Node _animTrans = null!;
    [Child("Ad")] private Button _adBtn = null!;
    /// <summary>
    /// Tell sends this field, so it has to be set before each message, also to the place of the
    /// drop.
    /// </summary>
    private Vec2 _lastMousePos;
    private Action<HandleParam>? _handleCallback;
    private Action<CoinMinerBlock>? _onOpenBlockCallback;
    /// <summary>
    /// True from an accepted press until Drop. Moves and releases are reported only in between.
    /// </summary>
    private bool _isMoving;

    public Image propIcon => _icon;
    public abstract string propName { get; }

    /// <summary>The advertising service's name for its offer of this tool.</summary>
    protected abstract string SceneSubsidyName { get; }
    protected abstract string CountEvent { get; }
    protected Node AnimNode => _animTrans;
    /// <summary>
    /// The blocks of the use that is playing. PlayUsePropAnimation sets them before the clip
    /// starts, and OnAnimEvent reads them.
    /// </summary>
    protected CoinMinerBlock[] _openBlockList { get; private set; } = [];

    /// <summary>Its own effects are still on their way.</summary>
    public virtual bool IsPlayingAnim => false;

    protected override void Awake() => this.Hear(CountEvent, OnPropertyNumChange);

    public void Init(Action<HandleParam> handleCallback) => _handleCallback = handleCallback;

    protected override void OnEnable()
    {
        _animTrans.SetActive(false);
        // Assigned, not added, so that enabling the tool again does not run the handler twice.
        _adBtn.OnClick = OnAdBtnHandle;
        InitView();
    }

    protected override void OnDisable()
    {
        _adBtn.OnClick = null;
        // A tool hidden in mid-drag still owes its handler a release, and Nowhere makes sure that
        // it hits no block.
        Drop(Nowhere);
    }

    private int Count => CoinMinerMgr.Instance.GetPropNumById(propName);

    private void OnPropertyNumChange(object? _) => InitView();

    public void InitAdView()
    {
        SceneSubsidyMgr.Instance.AddSceneSubsidyWatcher(SceneSubsidyName, OnSceneSunsidyChanged, _adBtn.Node);
        InitView();
    }

    public void InitView()
    {
        _numText.Content = StringUtils.FormatNumberWithSplit(Count);
        ShowOffer(SceneSubsidyMgr.Instance.IsTriggerEnable(SceneSubsidyName));
    }

    private void OnSceneSunsidyChanged(SceneSubsidyData? data) => ShowOffer(data?.IsCanPopup() ?? false);

    /// <summary>
    /// Three cases: with 3 tools only the count shows; with none and an advert ready only the
    /// advert button shows; with none and no advert the count and the buy icon show together.
    /// </summary>
    private void ShowOffer(bool hasFreeChance)
    {
        bool isEmpty = Count < 1;
        _count.SetActive(!isEmpty || !hasFreeChance);
        _buyIcon.SetActive(isEmpty && !hasFreeChance);
        _adBtn.Node.SetActive(isEmpty && hasFreeChance);
    }

    public void OnPointerDown(PointerData pointer)
    {
        // An empty tool starts no drag, so the release that follows finds _isMoving false and
        // reports nothing.
        if (CheckBuy())
            return;
        (_lastMousePos, _isMoving) = (pointer.Position, true);
        Tell(HandleType.PointerDown);
        Node.ScaleTo(.94f, .06f);
    }

    protected override void Update()
    {
        if (!_isMoving || PlayerInput.PrimaryPosition == _lastMousePos)
            return;
        _lastMousePos = PlayerInput.PrimaryPosition;
        Tell(HandleType.Move);
    }

    public void OnPointerUp(PointerData pointer) => Drop(pointer.Position);
    public void OnPointerCancel(PointerData pointer) => Drop(Nowhere);
    public void OnPointerClick(PointerData pointer) => CheckBuy();

    // Lists and pages behind the tool must not take the finger.
    public void OnBeginDrag(PointerData pointer) { }
    public void OnDrag(PointerData pointer) { }
    public void OnEndDrag(PointerData pointer) { }

    private void Drop(Vec2 place)
    {
        // Release, cancel and disabling can all follow one press. The first of them ends it and
        // the others stop here, so the handler hears of one release per press.
        if (!_isMoving)
            return;
        (_isMoving, _lastMousePos) = (false, place);
        Node.ScaleTo(1, .12f, Ease.OutBack);
        Tell(HandleType.PointerUp);
    }

    private void Tell(HandleType type) => _handleCallback?.Invoke(new HandleParam(propName, type, _lastMousePos));

    /// <returns>Whether the player has none and is asked to buy.</returns>
    private bool CheckBuy()
    {
        if (Count > 0)
            return false;
        CoroutineProxy.Start(QuickBuy());
        return true;
    }

    private IEnumerator QuickBuy()
    {
        ProductItemData? product = null;
        yield return PurchaseMgr.Instance.GetProductItemByProductId(propName, found => product = found);
        if (product == null)
        {
            Debug.Log($"{logTag} Not found product:{propName}");
            yield break;
        }
        yield return UIManager.Instance.OpenWin(WinID.BuyMultipleDialog, _ =>
        {
            // Writes the player's current total through the manager, so that its propsList shows
            // the same number as the user data.
            CoinMinerMgr.Instance.UpdatePropsNum(propName, Global.UserData.GetUserPropertyData(propName).Value);
            // The purchase runs on CoroutineProxy and not on this component, so the tool may be
            // gone by the time the dialog closes.
            if (this.IsAlive())
                InitView();
        }, new BuyMultipleDialogParams(product, ["3", "26", "0"]));
    }

    /// <summary>
    /// The callback is static and touches only the manager, so it needs no living button. Nothing
    /// is granted unless the advert was rewarded and the answer has the expected type.
    /// </summary>
    private void OnAdBtnHandle() => SceneSubsidyMgr.Instance.Trigger(SceneSubsidyName, static (_, isRewarded, answer) =>
    {
        if (isRewarded && answer is AdvertisingRewardRsp rsp)
            CoinMinerMgr.Instance.UpdateProps(rsp.Rewards);
    });

    /// <summary>Plays the tool over the cell on which it was dropped. Ends when all that it set off has ended.</summary>
    /// <param name="onOpenBlock">Called for each block at the moment in which it breaks.</param>
    public IEnumerator PlayUsePropAnimation(Node start, Action<CoinMinerBlock> onOpenBlock, CoinMinerBlock[] blocks)
    {
        (_onOpenBlockCallback, _openBlockList) = (onOpenBlock, blocks);
        _animTrans.Position = start.Position;
        // Comes after Position, which would otherwise overwrite the shift from the cell's origin
        // to its middle.
        _animTrans.AnchoredPosition += BlockMiddle;
        yield return Yielders.EndOfFrame;
        _animTrans.SetActive(true);
        PlayAudio();
        // Set by the clip's completion. The blocks do not wait for it: they open at the clip's
        // event, while the clip is still playing.
        bool isOver = false;
        if (_animTrans.GetInChildren<ClipPlayer>() is { } player)
        {
            (player.OnEvent, player.OnComplete) = ((_, _) => OnAnimEvent(), _ => isOver = true);
            player.SetupPose();
            player.Play(UseClip);
            // A window that closes meanwhile stops its clips, but must not keep the player's input.
            yield return Wait.Until(() => isOver || !IsActiveAndEnabled);
        }
        _animTrans.SetActive(false);
        // The clip can end before the effects it set off, such as rockets still in flight.
        // Returning earlier would tell the caller that the use is over while blocks are still
        // closed.
        yield return Wait.While(() => IsPlayingAnim && IsActiveAndEnabled);
    }

    protected abstract void PlayAudio();

    /// <summary>
    /// By default all blocks break together at the clip's event. An override has to pass each block
    /// to Open itself, or the caller never hears of it.
    /// </summary>
    protected virtual void OnAnimEvent()
    {
        foreach (var block in _openBlockList)
            Open(block);
    }

    protected void Open(CoinMinerBlock block) => _onOpenBlockCallback?.Invoke(block);

    /// <summary>Something that bursts on a block and is gone a second later.</summary>
    protected static void ShowHit(Template effect, CoinMinerBlock block)
    {
        var hit = effect.Create(block.Node);
        hit.LocalPosition = BlockMiddle;
        Utils.DelayCall(hit.Destroy, 1);
    }

    protected static Vec2 MiddleOf(CoinMinerBlock block) => block.Node.LocalToWorld(BlockMiddle);
}

/// <summary>
/// Keeps the base behaviour of opening its blocks at the clip's event, and adds only its names, its
/// sound and its place in the guide.
/// </summary>
public sealed class CoinMinerPropBtnShovel : CoinMinerPropBtn
{
    public override string propName => PropertyNames.MineShovel;
    protected override string SceneSubsidyName => SceneSubsidyNames.CoinMinerShovel;
    protected override string CountEvent => EventNames.MineShovelNumChange;

    protected override void OnEnable()
    {
        base.OnEnable();
        GuideMgr.Instance.SetTarget(GuideTargetID.CoinMinerShovel, Node, GuideTargetType.UI);
    }

    protected override void PlayAudio() => AudioPlayer.PlayAt(AudioNames.CoinMinerShovel, AnimNode);
}
