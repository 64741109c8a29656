/*
 * Presents one reward in a popup that ends when the player confirms. OnOpen fills the content and
 * starts the appearance, which passes into an endless hop. The confirm button shares if asked,
 * plays the disappearance, closes the window and then has the reward collected before it is
 * finished. The animations of the reward picture share _tween, so each new phase kills the one
 * before.
 */
using System.Collections;

namespace Snoutkin.Client;

/// <summary>One reward, large, hopping until the player takes it.</summary>
public sealed class SingleRewardPopup : UIWin
{
    private const float HopSeconds = 0.09f;

    /// <summary>Stretch and height of every step; the last one keeps the height.</summary>
    private static readonly (float Scale, float Height)[] Hops =
        [(1.1f, 10), (1, 30), (0.9f, 0), (1.1f, 10), (1, 30), (0.9f, 0), (1.04f, 2), (0.98f, 0), (1.02f, 0)];

    [Child("Panel/Confirm")] private Button _btnConfirm = null!;
    [Child("Panel/Extra")] private Group _extra = null!;
    [Child("Panel/Item")] private RewardPreviewItem _previewItem = null!;
    [Child("Panel/Item/Spot")] private Node _rewardImageTrans = null!;
    [Child("Panel/Item/Num")] private Text _rewardValueText = null!;
    [Child("Panel/Glow")] private Group _spine = null!;
    [Child("Panel/Glow/Podium")] private PrizePodium _podium = null!;
    [Child("Panel/Heading")] private Group _heading = null!;
    [Child("Panel/Heading/Ribbon/Title")] private Text _title = null!;
    [Child("Panel/Desc")] private Text _desc = null!;
    [Child("Panel/Share")] private UICheckButton _toggle = null!;
    private SingleRewardParams? _params;
    private Tween? _tween;
    private GameAssetRequest? _request;
    private float _restHeight;

    private Graphic[] Words => [_rewardValueText, _title, _desc];
    private RewardDisplayInfo? Info => _params?.rewardDisplayInfo;

    protected override void OnAwake()
    {
        base.OnAwake();
        _btnConfirm.OnClick += OnBtnConfirmClick;
        // Read before any animation moves the picture; the hops are measured from it, so they do
        // not drift.
        _restHeight = _rewardImageTrans.LocalPosition.Y;
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        // One that it still shows has no other end.
        Info?.Finish();
        // Replaced only after the earlier reward was finished, because Info reads _params.
        // Parameters of another type become null and give a popup with the default title.
        _params = openParams as SingleRewardParams;
        SetContent();
        AudioPlayer.Play(AudioNames.PanelOpen);
        PlayAppearAnimat();
    }

    private void SetContent()
    {
        (_title.Content, _desc.Content) = (_params?.title is { Length: > 0 } title ? title : Language.GetText("Reward.Title.One"), _params?.desc ?? "");
        // Confirming switches the button off, so a reopened popup has to switch it on.
        _btnConfirm.Interactable = true;
        _toggle.SetCheckBtnStatus(false);
        _toggle.Node.SetActive(Info?.onShareCallback != null);
        if (Info?.RewardData?.GetRewardByIndex(0) is { } reward)
            _previewItem.SetItem(reward);
        // Removed at once, so that the former extra does not stand beside the new one.
        _extra.Node.DestroyChildren(now: true);
        StartRoutine(LoadExtraNode(_params?.extraPrefabPath ?? ""));
    }

    private IEnumerator LoadExtraNode(string path)
    {
        _extra.Node.SetActive(path.Length > 0);
        if (path.Length == 0)
            yield break;
        _request = GameAssetsManager.LoadAsset<Template>(path);
        // OnClose may clear _request during this wait, which is why the next line checks it for
        // null.
        yield return Wait.Until(_request.IsLoadComplete);
        (_request?.GetAsset(0) as Template)?.Create(_extra.Node);
    }

    private void PlayAppearAnimat()
    {
        // The lines below put back everything that PlayDisAppearAnimat shrank or faded, since the
        // same popup can open again.
        _tween?.Kill();
        _heading.Alpha = 1;
        (_extra.Alpha, _spine.Alpha, _spine.Node.Scale, _btnConfirm.Node.Scale) = (0, 0, 1, 1);
        (_rewardImageTrans.Scale, _rewardImageTrans.LocalPosition) = (0.2f, (0, _restHeight));
        _spine.FadeTo(1, 0.3f);
        _extra.FadeTo(1, 0.1f, Ease.OutSine);
        foreach (var word in Words)
        {
            word.Alpha = 0;
            word.FadeTo(1, 0.1f, Ease.OutSine);
        }
        _podium.Appear(Info?.RewardData?.GetRewardByIndex(0));
        // Starting from 0.2, the picture overshoots and settles at 1 in four steps of 0.12
        // seconds, 0.48 in all, before the hopping starts.
        _tween = Tween.Sequence(new[] { 1.2f, 0.92f, 1.05f, 1 }.Select(size => _rewardImageTrans.ScaleTo(size, 0.12f, Ease.OutSine)))
            .OnEnd(PlayRewardLoopAnimat);
    }

    private void PlayRewardLoopAnimat() => _tween = Tween.Sequence(Hops.Select(hop => Tween.Together(
        _rewardImageTrans.ScaleTo((1, hop.Scale), HopSeconds, Ease.OutSine),
        _rewardImageTrans.MoveYTo(_restHeight + hop.Height, HopSeconds, Ease.OutSine),
        _podium.Toss(hop.Height, HopSeconds, Ease.OutSine)))).Loop();

    private void OnBtnConfirmClick()
    {
        // Serves as a latch: further taps during the delay and the disappearance are dropped, so
        // sharing and collecting happen once.
        if (!_btnConfirm.Interactable)
            return;
        _btnConfirm.Interactable = false;
        // Kept in a local, because the callbacks below run later, when _params may belong to
        // another reward.
        var info = Info;
        bool isShared = info?.onShareCallback != null && _toggle is { IsChecked: true, Node.IsActive: true };
        if (isShared)
            info!.onShareCallback!();
        Utils.DelayCall(() => PlayDisAppearAnimat(() =>
        {
            CloseWithoutParam();
            // Started through CoroutineProxy because the window is closed by now. Finish waits
            // until the collecting calls back.
            CoroutineProxy.Start(CounterSpotlight.Collect(info?.RewardData?.GetRewardItemList() ?? [], () => info?.Finish()));
        }), isShared ? 0.1f : 0);
    }

    private void PlayDisAppearAnimat(Action completeCallback)
    {
        _tween?.Kill();
        _tween = Tween.Sequence(_rewardImageTrans.ScaleTo((1.15f, 1.17f), 0.09f, Ease.OutSine), _rewardImageTrans.ScaleTo(0, 0.15f, Ease.InSine));
        Tween.Sequence(_btnConfirm.Node.ScaleTo((1.4f, 1.3f), 0.1f), _btnConfirm.Node.ScaleTo(0, 0.15f)).After(0.1f);
        foreach (var word in Words)
            word.FadeTo(0, 0.12f).After(0.18f);
        _extra.FadeTo(0, 0.12f).After(0.18f);
        _heading.FadeTo(0, 0.12f).After(0.18f);
        // The glow is the last to end, after 0.18 + 0.24 = 0.42 seconds, against 0.35 for the
        // button and 0.3 for the words, so the callback that closes the window hangs on it.
        Tween.Together(_spine.Node.ScaleTo(0, 0.24f, Ease.InSine), _spine.FadeTo(0, 0.24f, Ease.InSine)).After(0.18f).OnGone(completeCallback);
    }

    protected override void OnClose()
    {
        base.OnClose();
        _request?.Unload();
        _request = null;
        // The button goes along with the reward: after a confirmation it is no longer
        // interactable, while a popup closed before that still has it switched on.
        RewardMgr.EndUnlessTaken(Info, _btnConfirm);
    }
}
