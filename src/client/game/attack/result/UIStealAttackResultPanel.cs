/*
 * Shows the outcome of an attack or a raid in a panel that slides in from below. OnOpen fills the
 * texts and starts the slide; when it has arrived, OnEnterComplete shows an attack's multiple,
 * starts the timer for closing and informs the guide. Confirm, share and the timer all end in
 * HidePanel, which slides the panel out and closes the window afterwards. _stealAttackResultData
 * is kept for the later steps and for sharing.
 */
namespace Snoutkin.Client;

/// <summary>Slides up after an attack or a raid and says what it has brought. Whoever opened it goes on when it closes.</summary>
public sealed class UIStealAttackResultPanel : UIWin
{
    private const float HiddenY = -250, SlideSeconds = .3f, StaySeconds = 5, CheerY = 137;

    /// <summary>The whole house. The sum below lies higher than a raid's, and would be cut in half.</summary>
    private static readonly Rect s_attackView = new(-320, -96, 640, 440);

    [Child("Container")] private Node _container = null!;
    [Child("Container/Cheer")] private Node _cheer = null!;
    [Child("Container/Content")] private Text _content = null!;
    [Child("Container/Share")] private Button _btnShare = null!;
    [Child("Container/Confirm")] private Button _btnConfirm = null!;
    [Child("Container/Multiple")] private Node _multipleNodeTrans = null!;
    [Child("Container/Multiple/Text")] private Text _multipleText = null!;
    private StealAttackResultData? _stealAttackResultData;
    /// <summary>
    /// The timer that closes the panel; null before arrival, in the novice guide and once hiding
    /// has begun.
    /// </summary>
    private Routine? _autoDestroyCo;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnConfirm.OnClick += HidePanel;
        _btnShare.OnClick += OnBtnShareClick;
        GuideMgr.Instance.SetTarget(GuideTargetID.AttackResultConfirmBtn, _btnConfirm.Node, GuideTargetType.UI);
        (_content.BestFit, _content.MinSize, _content.MaxSize) = (true, 2, 26);
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        _stealAttackResultData = openParams as StealAttackResultData;
        // Parameters of another type leave nothing to show, so the window closes before any
        // animation starts.
        if (_stealAttackResultData == null)
        {
            CloseWithoutParam();
            return;
        }
        SetContent(_stealAttackResultData);
        PlayShowAnimat();
    }

    private void PlayShowAnimat()
    {
        _container.AnchoredPosition = (_container.AnchoredPosition.X, HiddenY);
        _container.MoveYTo(0, SlideSeconds, Ease.OutSine).OnEnd(OnEnterComplete);
        _cheer.AnchoredPosition = (_cheer.AnchoredPosition.X, 0);
        _cheer.SetActive(false);
        // Left out for a blocked attack. A raid has no attack data, so the comparison with true
        // fails and it gets the cheer. The figure overshoots to 159 and settles at 137.
        if (_stealAttackResultData!.AttackResultData?.IsBlocked != true)
            Tween.Sequence(Tween.Wait(.25f), Tween.Call(() => _cheer.SetActive(true)), _cheer.MoveYTo(CheerY + 22, .2f, Ease.OutSine), _cheer.MoveYTo(CheerY, .15f, Ease.InOutSine));
    }

    private void SetContent(StealAttackResultData data)
    {
        // The text is prepared now but stays hidden until the panel has arrived, and then appears
        // only for an attack with a multiple above 1.
        _multipleNodeTrans.SetActive(false);
        _multipleText.Content = "×" + data.Multiple;
        _content.Content = StealAttackResultTexts.Of(data);
        _btnShare.Node.SetActive(Global.IsCanShare());
        // With the share button gone, the confirm button moves to the middle of the text.
        if (!Global.IsCanShare())
            _btnConfirm.Node.LocalPosition = (_content.Node.LocalPosition.X, _btnConfirm.Node.LocalPosition.Y);
    }

    private void OnEnterComplete()
    {
        if (_stealAttackResultData is { EventType: WheelEventType.Attack, Multiple: > 1 })
            ShowMultipleAnimat();
        // In the novice guide the panel does not leave by itself and waits for a button.
        if (!Global.IsNoviceGuide())
            _autoDestroyCo = Utils.DelayCall(HidePanel, StaySeconds);
        GuideMgr.Instance.InvokeEvent(GuideEvent.AttackOrStealResultViewShow);
    }

    private void ShowMultipleAnimat()
    {
        _multipleNodeTrans.SetActive(true);
        Tween.Sequence(
            _multipleNodeTrans.ScaleTo(1.16f, .15f, Ease.OutSine),
            _multipleNodeTrans.ScaleTo(.9f, .1f, Ease.Linear),
            _multipleNodeTrans.ScaleTo(1, .1f, Ease.Linear));
    }

    private void HidePanel()
    {
        // Stops the timer when a button was quicker, or it would start a second slide.
        Utils.StopDelayCall(_autoDestroyCo);
        _autoDestroyCo = null;
        // A delayed call, such as the one after sharing, may arrive when the window is already
        // gone.
        if (!this.IsAlive())
            return;
        _cheer.MoveYTo(0, SlideSeconds / 2, Ease.InSine);
        // The window closes at the end of the slide. The cheer drops back in half that time, .15
        // seconds, so it is down before the panel has left.
        _container.MoveYTo(HiddenY, SlideSeconds, Ease.OutSine).OnEnd(CloseWithoutParam);
    }

    private void OnBtnShareClick()
    {
        PlatformSocialMgr.Instance.Share(new ShareParam(ShareTypeOf(_stealAttackResultData), ShareOpenType.Initiative, ShareWay.Dialogue,
            extraData: _stealAttackResultData?.AttackResultData, channelParamProcessor: TakePicture));
        // The panel stays for another .2 seconds after the share call and then leaves as if
        // confirmed.
        Utils.DelayCall(HidePanel, .2f);
    }

    private void TakePicture(ShareParam param, PlatformSocialChannelParam channel)
    {
        // An attack is pictured through the fixed view that takes in the whole house; a raid uses
        // the form without a view.
        if (_stealAttackResultData?.AttackResultData == null)
            ShareMoment.TakePicture(param, channel);
        else
            ShareMoment.TakePicture(channel, s_attackView);
    }

    /// <summary>
    /// Order matters: a defence by a pet is tested before the plain block, and blocks before
    /// destruction. No attack data, and so also no data at all, counts as a raid.
    /// </summary>
    private static ShareType ShareTypeOf(StealAttackResultData? data) => data?.AttackResultData switch
    {
        null => ShareType.Steal,
        { IsDefensedByPet: true } => ShareType.AttackPetShield,
        { IsBlocked: true } => ShareType.AttackShield,
        { IsDestroyed: true } => ShareType.AttackDestroy,
        _ => ShareType.AttackDamage,
    };
}
