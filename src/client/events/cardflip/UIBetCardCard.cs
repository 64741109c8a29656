/*
 * Shows one card of the board: its back, its prize or joker face, the turning and a slow floating
 * while it is enabled. The board first gives the content with SetCardContent, and IsBigReward
 * where it applies, and then calls FlipCard, which reads both. The clip reports its end through
 * the AnimDone event, and _isAnimDone carries that to the waiting FlipCard. Reset takes the card
 * back to its state before the turn for the next level.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>
/// Names of the clips that the card's player is asked for; nameof ties each text to its constant,
/// so renaming a constant also changes the clip that is asked for.
/// </summary>
public static class UIBetCardCardAnimTrigger
{
    public const string Init = nameof(Init);
    public const string NormalTurnOver = nameof(NormalTurnOver);
    public const string ClickTurnOver = nameof(ClickTurnOver);
}

/// <summary>One of the four cards.</summary>
public sealed class UIBetCardCard : Component
{
    private const float FloatHeight = 10, FloatSeconds = 2, BurstDelay = 0.6f, BurstSeconds = 0.8f;

    [Child("Content")] private Node _content = null!;
    [Child("Content/Turn/Front")] private Image _cardFront = null!;
    [Child("Content/Turn/Back")] private Image _cardBack = null!;
    [Child("Content/Turn/Back")] private Button _button = null!;
    [Child("Content/Turn/Front/Item")] private RewardPreviewItem _reward = null!;
    [Child("Content/Turn/Front/Check")] private Node _greenCheck = null!;
    [Child("Content/Burst")] private ClipPlayer _cardSkeleton = null!;
    [FromTemplate] private Sprite? _cardFrontNormal = null;
    [FromTemplate] private Sprite? _cardFrontJoker = null;
    [FromTemplate] private Sprite? _cardBackPurple = null;
    [FromTemplate] private Sprite? _cardBackRed = null;

    private ClipPlayer _anim = null!;
    private Action<UIBetCardCard>? _onClickedCallback;
    private Tween? tweenSeq;
    private Routine? _floating;
    private bool _isAnimDone;

    public RewardPreviewItem reward => _reward;
    public bool IsJoker { get; private set; }

    /// <summary>The best prize of its level.</summary>
    public bool IsBigReward { get; set; }
    public int CardPos { get; set; }

    protected override void Awake()
    {
        _anim = Get<ClipPlayer>()!;
        _button.OnClick += OnClicked;
        // A card that is locked during a request keeps its usual look instead of greying out.
        _button.DisabledLook = Look.Normal;
        _anim.OnEvent += (name, _) => OnAnimEvent(name);
        // Comes after _anim is fetched, because Reset plays a clip on it.
        Reset(false);
    }

    protected override void OnEnable() => _floating = StartRoutine(StartFloating());

    protected override void OnDisable() => StopFloating();

    public void Reset(bool isLuckyCard)
    {
        _greenCheck.SetActive(false);
        (IsJoker, IsBigReward, _isAnimDone) = (false, false, false);
        SetIsLuckyCard(isLuckyCard);
        _anim.Play(UIBetCardCardAnimTrigger.Init);
    }

    public void SetIsLuckyCard(bool isLuckyCard) => _cardBack.Sprite = isLuckyCard ? _cardBackPurple : _cardBackRed;

    /// <param name="itemData">None for the joker.</param>
    public UIBetCardCard SetCardContent(RewardItemData? itemData)
    {
        IsJoker = itemData == null;
        _cardFront.Sprite = IsJoker ? _cardFrontJoker : _cardFrontNormal;
        _reward.SetItem(itemData);
        return this;
    }

    public void SetClickedCallback(Action<UIBetCardCard> callback) => _onClickedCallback = callback;
    public void SetTouchEnabled(bool enabled) => _button.Interactable = enabled;
    /// <summary>
    /// Read from the front node itself; no field here records the turn.
    /// </summary>
    public bool isFliped() => _cardFront.Node.ActiveSelf;

    private void OnClicked()
    {
        // Touch is switched for the whole board at once, so after a revival the joker gets it back
        // too; this test keeps it from being turned again.
        if (!IsJoker)
            _onClickedCallback?.Invoke(this);
    }

    private void OnAnimEvent(string name)
    {
        if (name != "AnimDone")
            return;
        _isAnimDone = true;
        _greenCheck.SetActive(!IsJoker);
    }

    /// <param name="flipAction">The player turned it; the others only show what they had.</param>
    public IEnumerator FlipCard(bool flipAction)
    {
        // Cleared before the clip starts, so that the end of an earlier turn can't finish the wait
        // below.
        _isAnimDone = false;
        _anim.Play(flipAction ? UIBetCardCardAnimTrigger.ClickTurnOver : UIBetCardCardAnimTrigger.NormalTurnOver);
        // The caller doesn't wait for a card that is merely shown: the clip plays on after the
        // routine has ended.
        if (!flipAction)
            yield break;
        if (IsBigReward && !IsJoker)
            StartRoutine(ShowBigAward());
        while (!_isAnimDone)
            yield return null;
    }

    private IEnumerator ShowBigAward()
    {
        // The burst starts 0.6 seconds into the turn and is hidden again at 1.4, beside FlipCard
        // and without lengthening its wait.
        yield return Yielders.GetWaitForSeconds(BurstDelay);
        _cardSkeleton.Node.SetActive(true);
        _cardSkeleton.Play("baozha");
        yield return Yielders.GetWaitForSeconds(BurstSeconds);
        _cardSkeleton.Node.SetActive(false);
    }

    /// <summary>Each card in its own time.</summary>
    private IEnumerator StartFloating()
    {
        tweenSeq?.Kill();
        // A random wait of under one second puts the cards out of step; then each moves 10 up and
        // 10 down around the middle, 2 seconds a way.
        yield return Yielders.GetWaitForSeconds(Random.Shared.NextSingle());
        tweenSeq = Tween.Sequence(_content.MoveYTo(FloatHeight, FloatSeconds, Ease.InOutSine), _content.MoveYTo(-FloatHeight, FloatSeconds, Ease.InOutSine)).Loop();
    }

    private void StopFloating()
    {
        // Both are needed: the routine may still be in its random wait and would start a new tween
        // after the old one was killed.
        StopRoutine(_floating);
        tweenSeq?.Kill();
    }
}
