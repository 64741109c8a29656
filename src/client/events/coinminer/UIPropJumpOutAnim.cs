/*
 * Plays the flight of one won reward in a window of its own and closes that window when the flight
 * is done. Show opens it with a Param; OnOpen switches on one of three looks and keeps it in
 * _select for the later steps. Money goes through PlayCoins, which lets a label pop up and fade,
 * and other rewards go through PlayCollect, which bounces the icon and hands over to FlyHome. Both
 * ways end in CloseWithoutParam, as does opening without a Param.
 */
namespace Snoutkin.Client;

/// <summary>Something freed from the ice jumps up, bounces, and flies to where the finds are kept. Several can be in the air.</summary>
public sealed class UIPropJumpOutAnim : UIWin
{
    /// <param name="start">In the world, as the end.</param>
    public sealed class Param(RewardItemData reward, Vec2 start, Vec2 end, bool showNum)
    {
        public Param(RewardItemData reward) : this(reward, Vec2.Zero, Vec2.Zero, true) { }

        public readonly RewardItemData reward = reward;
        public readonly Vec2 start = start, end = end;
        public readonly bool showNum = showNum;
    }

    /// <summary>
    /// The values are places in the looks array of OnOpen, so both must keep the same order.
    /// </summary>
    private enum Look { Prop = 0, PropWithNum = 1, MoneyOnly = 2 }

    private const int CoinsAsOf = 20_000;

    [Child("Prop")] private Node _prop = null!;
    [Child("PropWithNum")] private Node _propWithNum = null!;
    [Child("MoneyOnly")] private Node _moneyOnly = null!;
    private Node _select = null!;
    private Group _canvasGroup = null!;

    public static void Show(Param param) => CoroutineProxy.Start(UIManager.Instance.OpenCommonWin(WinID.UIPropJumpOutAnim, null, param));

    protected override void OnAwake()
    {
        base.OnAwake();
        _canvasGroup = Node.GetOrAdd<Group>();
    }

    protected override void OnOpen(object? openParams)
    {
        base.OnOpen(openParams);
        if (openParams is not Param param)
        {
            CloseWithoutParam();
            return;
        }
        Node[] looks = [_prop, _propWithNum, _moneyOnly];
        foreach (var look in looks)
            look.SetActive(false);
        // Money is asked first, so it gets its own look even when showNum is false.
        _select = looks[(int)(param.reward.PropertyName == PropertyNames.Money ? Look.MoneyOnly : param.showNum ? Look.PropWithNum : Look.Prop)];
        _select.SetActive(true);
        if (param.showNum)
            PropertyUtils.SetRewardNumText(_select.GetInChildren<Text>(), param.reward, "+{0}");
        AudioPlayer.Instance.PlayWithoutCover(AudioNames.RewardUserProp);
        if (_select == _moneyOnly)
            PlayCoins(param);
        else
            PlayCollect(param);
    }

    private void PlayCoins(Param param)
    {
        CommonAnimationHelper.Instance.PlayCoinParticleAnimation(CoinsAsOf, Global.Canvas.Popup.Node.WorldToLocal(param.start), null);
        _select.Position = param.start;
        var text = _select.Find("Text")!;
        var label = text.Get<Text>()!;
        (label.Content, label.Color) = ("+" + StringUtils.FormatNumberWithSplit(param.reward.Num), Color.White);
        text.Scale = 0;
        text.LocalPosition = (text.LocalPosition.X, 160 + 38 * Random.Shared.NextSingle());
        // The random wait of up to half a second spreads labels that open together; with it a
        // label lasts from 1.5 to 2 seconds.
        Tween.Sequence(
            Tween.Wait(Random.Shared.NextSingle() / 2),
            text.ScaleTo(.6f, .25f),
            Tween.Wait(1),
            Tween.Together(label.FadeTo(0, .25f), text.MoveBy((0, 20), .25f)))
            .OnGone(CloseWithoutParam);
    }

    private void PlayCollect(Param param)
    {
        var icon = _select.Find("Icon")!.GetInChildren<Image>();
        CoroutineProxy.Start(PropertyUtils.SetPropertyIcon(icon, param.reward.PropertyName, param.reward.SubKey));
        (_select.Position, _select.Scale, _canvasGroup.Alpha) = (param.start, .2f, 0);
        _canvasGroup.FadeTo(1, .1f);
        // Read after Position was set and before the bounce moves anything, so it is the resting
        // place in local coordinates, where the bounce ends and the flight begins.
        var s = _select.LocalPosition;
        var e = Node.WorldToLocal(param.end);
        Tween.Sequence(_select.ScaleTo(.7f, .4f), _select.ScaleTo(1.2f, .4f));
        // The heights are worked out while the sequence is built, so +240 and +20 both count from
        // the resting height and not from the step before.
        Tween.Sequence(
            _select.MoveYTo(_select.AnchoredPosition.Y + 240, .4f, Ease.OutSine),
            _select.MoveYTo(_select.AnchoredPosition.Y, .4f, Ease.InSine),
            _select.MoveYTo(_select.AnchoredPosition.Y + 20, .6f),
            _select.MoveYTo(_select.AnchoredPosition.Y, .6f))
            .OnEnd(() => FlyHome(s, e));
    }

    private void FlyHome(Vec2 start, Vec2 end)
    {
        // 800 units of height take a second, on top of a fixed .6: a difference of 400 gives 1.1
        // seconds. The .6 also keeps the scaling time below above zero.
        float seconds = MathF.Abs((end.Y - start.Y) / 800) + .6f;
        Vec2[] way = [start, (start.X + MathF.Abs(start.X - end.X) / 2, start.Y + 500), end];
        _select.ScaleTo(1, seconds - .2f);
        _select.Follow(way, seconds, Ease.OutSine).OnGone(CloseWithoutParam);
    }
}
