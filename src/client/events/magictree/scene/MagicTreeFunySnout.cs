/*
 * Plays the rewards that come out of a hit present. PlayRewardAnimat picks the form by the
 * reward's name: coins with a rising amount, a piece that flies to the snoutkin, or an item that
 * shows and fades. Pieces and items are made from templates for each reward and destroy themselves
 * when their tween ends. A flying piece calls back shortly before it lands, which starts the
 * snoutkin's clips: "get", then "out", then the looping "huxi". InitUI must run first, as it
 * brings the atlas and the resting state.
 */
namespace Snoutkin.Client;

/// <summary>The snoutkin beside the tree: shows what was won, and keeps the pieces that are exchanged.</summary>
public sealed class MagicTreeFunySnout : Component
{
    [Child("FunnySnout")] private ClipPlayer _snout = null!;
    [Child("FunnySnout/Sugar")] private Image _sugar = null!;
    [Child("ExchangeBtn")] private Button _exchangeBtn = null!;
    [Child("MoneyReward")] private Text _moneyRewardText = null!;
    [Child("PicReward")] private Template _picReward = null!;
    [Child("PropReward")] private Template _propReward = null!;
    private SpriteAtlas? _atlas;

    protected override void Awake()
    {
        _exchangeBtn.OnClick += static () => CoroutineProxy.Start(JumpInfoHelper.Jump(JumpType.MagicTreeExchange, JumpFormType.ActivityCenter, null));
        _snout.OnComplete = OnEntryPlayComplete;
    }

    public void InitUI(SpriteAtlas? atlas)
    {
        // Runs again for each tree that is shown; a null atlas must not wipe out one that was
        // loaded earlier.
        _atlas = atlas ?? _atlas;
        _moneyRewardText.Node.SetActive(false);
        _sugar.Node.SetActive(false);
        _snout.Play("huxi", loop: true);
    }

    /// <param name="worldPosition">Where the present hung.</param>
    /// <param name="reward">What was in it.</param>
    public void PlayRewardAnimat(Vec2 worldPosition, RewardItemData reward)
    {
        // Pieces and items become children of this node and need a local place, while the coins
        // start from the world position.
        var place = Node.WorldToLocal(worldPosition);
        switch (reward.PropertyName)
        {
            case PropertyNames.Money:
                PlayCoinAnimat(worldPosition, reward.Num);
                AudioPlayer.Play(AudioNames.MagicTreeMoneyReward);
                break;
            case "pic":
                var sprite = _atlas?.Get("exchange_prop_" + reward.SubKey);
                _picReward.Create<MagicTreePicReward>(Node).ShowReward(sprite, place, () => TriggerSnoutTakePic(sprite));
                AudioPlayer.Play(AudioNames.MagicTreeExchangePropReward);
                break;
            default:
                _propReward.Create<MagicTreePropReward>(Node).ShowReward(reward, place);
                AudioPlayer.Play(AudioNames.MagicTreeGamePropReward);
                break;
        }
    }

    private void PlayCoinAnimat(Vec2 from, long amount)
    {
        CoinParticleEffect.PlayEffect(new CoinParticleConfig
        {
            StartPosition = from, MaxCoinNum = 50, MinCoinNum = 30, EmitSpeed = 200, StartScale = .3f, YSpeedAdjust = 200, EndScale = 1.8f, ContainerTrans = Node.Parent,
        });
        var text = _moneyRewardText.Node;
        // A second win may come while the last amount is still on view. Its tween would go on to
        // fade and hide the text, so it is stopped before the new amount is set.
        Tween.KillOf(text);
        _moneyRewardText.Content = "+" + StringUtils.FormatNumberWithSplit(amount);
        _moneyRewardText.Alpha = 1;
        text.Scale = 0;
        text.SetAsLastSibling();
        text.SetActive(true);
        // The text is active at scale 0 for the first 1.5 seconds, while the coins fly. It grows
        // for .25, stays for 2.5 and fades for .25, so it is gone after 4.5 seconds.
        Tween.Sequence(Tween.Wait(1.5f), text.ScaleTo(.75f, .25f, Ease.OutSine), Tween.Wait(2.5f),
            Tween.Value(1, 0, .25f, alpha => _moneyRewardText.Alpha = alpha, Ease.Linear)).Of(text).OnEnd(() => text.SetActive(false));
    }

    private void TriggerSnoutTakePic(Sprite? sprite)
    {
        // The call comes from a delay, and the snoutkin may be gone by then.
        if (!this.IsAlive())
            return;
        _sugar.Sprite = sprite;
        _sugar.Node.SetActive(sprite != null);
        _snout.Play("get");
    }

    private void OnEntryPlayComplete(string clip)
    {
        // "get" ends with the piece taken, so it is hidden before "out" plays. The end of "out"
        // leads back to the resting loop.
        if (clip == "get")
        {
            _sugar.Node.SetActive(false);
            _snout.Play("out");
        }
        else if (clip == "out")
            _snout.Play("huxi", loop: true);
    }
}

/// <summary>A won piece: it rises, bounces and flies to the snoutkin.</summary>
public sealed class MagicTreePicReward : Component
{
    private const float Rise = 240;

    [Child("Flash")] private Image _flash = null!;
    [Child("Piece")] private Image _piece = null!;
    [Child] private Group _group = null!;

    public void ShowReward(Sprite? sprite, Vec2 place, Action callback)
    {
        _piece.Sprite = sprite;
        // Flight time grows with the height above or below the goal at Y 100. From Y 500 it is 400
        // / 800 + .6 = 1.1 seconds. It never falls under .6, which keeps the delay for the
        // callback, .47 less, above zero.
        float seconds = Math.Abs(place.Y - 100) / 800 + .6f;
        // The middle point of the curve lies 500 higher and half the distance to X 15 further
        // right. From (215, 500) the piece bends toward (315, 1000) and ends at (15, 100).
        Vec2 top = (place.X + Math.Abs(place.X - 15) / 2, place.Y + 500), end = (15, 100);
        // Jumping out takes .8 seconds and the small bounce 1.2, so the flight begins after 2. The
        // delay starts together with the flight, so the snoutkin begins to take the piece .47
        // seconds before it arrives.
        Tween.Sequence(Appear(Node, _group, place),
            Node.LocalMoveTo(place + (0, 20), .6f, Ease.Linear), Node.LocalMoveTo(place, .6f, Ease.Linear),
            Tween.Call(() => Utils.DelayCall(callback, seconds - .47f)),
            Tween.Together(
                Tween.Value(1, 0, .2f, alpha => _flash.Alpha = alpha),
                Tween.Value(0, 1, seconds, t => Node.LocalPosition = Bezier.GetPoint(place, top, end, t), Ease.OutSine))).Of(Node).OnEnd(Node.Destroy);
    }

    /// <summary>Jumps out of the present and falls back.</summary>
    internal static Tween Appear(Node node, Group group, Vec2 place)
    {
        (node.LocalPosition, node.Scale, group.Alpha) = (place, .2f, 0);
        // Up by Rise in .4 seconds while growing to .6, then down to the start in another .4 at
        // full size. The start values are set before, so that the node isn't seen at full size
        // first. Both kinds of reward use this opening.
        return Tween.Sequence(
            Tween.Together(group.FadeTo(1, .1f), node.ScaleTo(.6f, .4f, Ease.Linear), node.LocalMoveTo(place + (0, Rise), .4f, Ease.OutSine)),
            Tween.Together(node.ScaleTo(1, .4f, Ease.Linear), node.LocalMoveTo(place, .4f, Ease.InSine)));
    }
}

/// <summary>Anything else that was won: it rises and stays for a moment.</summary>
public sealed class MagicTreePropReward : Component
{
    [Child("Item")] private RewardPreviewItem _item = null!;
    [Child] private Group _group = null!;

    public void ShowReward(RewardItemData reward, Vec2 place)
    {
        _item.SetItem(reward);
        // .8 seconds to appear, 3 to stay and .2 to fade: the node is destroyed after 4.
        Tween.Sequence(MagicTreePicReward.Appear(Node, _group, place), Tween.Wait(3), _group.FadeTo(0, .2f)).Of(Node).OnEnd(Node.Destroy);
    }
}
