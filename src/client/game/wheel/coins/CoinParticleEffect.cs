/*
 * Runs one burst of coins from the first throw to the end message. PlayEffect builds the node and
 * hands over the settings; Update then moves the flying coins, emits new ones by the clock, and
 * reports End once. Each coin flies freely until its own time passes CollectDelay, after which
 * Sweep or StepCloser brings it to endPosition; without a target it falls until it is off the
 * screen. Coin frames and pools are static and shared by all effects.
 */
using System.Xml.Linq;

namespace Snoutkin.Client;

/// <summary>
/// Throws spinning coins into the air. They fall off the screen, or fly to a counter. Whoever starts it destroys
/// its node when it says <see cref="End"/>.
/// </summary>
public sealed partial class CoinParticleEffect : Component
{
    public const string End = "end";
    private const string FirstCollected = "start", NextCollected = "oneOver", FirstReached = "Start";
    private const int FrameCount = 10, PoolSize = 30;

    private static ObjectPool? _coinPool, _effectPool;
    private static List<Sprite> s_coinFrameList = [];

    private readonly List<AnimatCoin> _animatCoins = [];
    private CoinParticleConfig _configData = null!;
    private Vec2 endPosition;
    private float _time;
    private int _emitted;
    private bool _isCalledEnd, _startTriggered;

    public static void PlayEffect(CoinParticleConfig config)
    {
        var node = new Node(nameof(CoinParticleEffect), config.ContainerTrans ?? Global.Canvas.Popup.Node) { SizeDelta = Vec2.Zero };
        node.SetAsLastSibling();
        node.Position = config.StartPosition;
        GetCoinFram();
        var effect = new CoinParticleEffect { _configData = config };
        node.Add(effect);
        // The target is turned into the effect's own space, as coins move by local position. That
        // works only after the node has been placed.
        if (config.EndPosition != CoinParticleConfig.Nowhere)
            effect.endPosition = node.WorldToLocal(config.EndPosition);
    }

    private static void GetCoinFram()
    {
        // Frames that the atlas lacks are left out. If the atlas is not loaded yet the list stays
        // empty, coins keep the sprite they have, and the next effect tries again.
        if (s_coinFrameList.Count == 0 && Global.Assets.WheelCommonAtlas is { } atlas)
            s_coinFrameList = [.. Enumerable.Range(1, FrameCount).Select(i => atlas.Get("CoinFrame" + i)).OfType<Sprite>()];
    }

    private static ObjectPool PoolOf(string name, Sprite? sprite)
    {
        var template = Template.Read(name, name, new XElement("Image", new XAttribute("raycastTarget", "false")), static (_, _) => null);
        return new ObjectPool(template, PoolSize, autoRecycle: false, dontDestoryOnLoad: true)
        {
            OnRetrive = node =>
            {
                var image = node.Get<Image>()!;
                // Only a new node needs a sprite and its size; one that has been used before still
                // has both.
                if (image.Sprite != null)
                    return;
                image.Sprite = sprite;
                image.SetNativeSize();
            },
        };
    }

    protected override void Update()
    {
        float delta = GameTime.Delta;
        bool isMoving = false;
        // Coins that are gone stay in the list and are skipped. New ones are added after this
        // loop, because a list must not grow while foreach walks it.
        foreach (var coin in _animatCoins)
        {
            if (!coin.IsFlying)
                continue;
            UpdateCoin(coin, delta);
            isMoving = true;
        }
        _time += delta;
        int wanted = _configData.CoinNum;
        if (_emitted < wanted)
        {
            // The number due follows from the time passed, so a slow frame catches up: at 220 a
            // second, 0.1 seconds make 22 coins. The default 70 are out after about 0.32 seconds.
            int due = (int)Math.Min(_time * _configData.EmitSpeed, wanted);
            while (_emitted < due)
                EmitCoin();
        }
        else if (!isMoving && !_isCalledEnd)
        {
            // A coin that vanished in this very frame still counted as moving, so End comes a
            // frame later at the earliest. It is told last, as the listener may destroy the node.
            _isCalledEnd = true;
            Tell(End);
        }
    }

    private void Tell(string tag) => _configData.Callback?.Invoke(tag, Node);

    /// <summary>Coins that are still in the air go back to the pool, not down with the effect.</summary>
    protected override void OnDestroy()
    {
        foreach (var coin in _animatCoins)
            coin.Dispose();
    }

    private void UpdateCoin(AnimatCoin coin, float delta)
    {
        coin.Time += delta;
        coin.CurFrame += delta / coin.FrameInterval;
        // The modulo starts the spin over: at 30 frames a second, 0.4 seconds give 12, which is
        // index 2 of ten.
        if (s_coinFrameList.Count > 0)
            coin.Image.Sprite = s_coinFrameList[(int)MathF.Round(coin.CurFrame) % s_coinFrameList.Count];
        // The delay counts from each coin's own start, so they leave for the target one after
        // another, as they were thrown. A delay of 0 turns collecting off.
        if (!_configData.IsNeedCollect || coin.Time <= _configData.CollectDelay)
            Fly(coin, delta);
        else if (_configData.CollectEaseType == Ease.InSine)
            Sweep(coin);
        else
            StepCloser(coin);
    }

    private void Fly(AnimatCoin coin, float delta)
    {
        // Distance under steady gravity: at speed 1000, gravity -2200 and a step of 0.1 seconds,
        // the coin rises 100 - 11 = 89, and its speed drops to 780.
        coin.Place += (delta * coin.CurSpeedX, delta * coin.CurSpeedY + delta * delta * coin.Gravity * 0.5f);
        coin.Z += _configData.MaxEndScale * (delta * coin.Vz + delta * delta * coin.Az * 0.5f);
        if (coin.Z > _configData.MaxEndScale)
            coin.Z = _configData.MaxEndScale;
        else
            coin.Node.Scale = coin.Z;
        coin.CurSpeedY += delta * coin.Gravity;
        if (MathF.Abs(coin.CurSpeedY) < 0.00001f)
            coin.Vz += delta * coin.Az;
        if (coin.IsOffScreen)
            coin.Dispose();
    }

    private void Sweep(AnimatCoin coin)
    {
        // This is reached in each frame, but the tweens may start only once; from then on they
        // move the coin alone.
        if (coin.IsTweening)
            return;
        coin.IsTweening = true;
        float seconds = Random.Shared.NextSingle() * 0.4f + 0.4f;
        coin.Node.ScaleTo(_configData.EndScale, seconds);
        coin.Node.LocalMoveTo(endPosition, seconds, Ease.InBack).OnEnd(() =>
        {
            coin.Dispose();
            // The first coin to arrive has a tag of its own, and each later one reports too,
            // unlike in StepCloser, where only the first is told.
            Tell(_startTriggered ? NextCollected : FirstCollected);
            _startTriggered = true;
        });
    }

    private void StepCloser(AnimatCoin coin)
    {
        // Each frame covers 6 to 10 percent of the way left, so the coin slows down as it nears:
        // at a rate of 0.08, 300 units left give a step of 24.
        var step = (endPosition - coin.Place) * (coin.XEaseRate, coin.YEaseRate);
        // Steps only shrink and would never quite arrive, so a coin counts as there when both are
        // under 2; at 0.08 that is within 25 units.
        if (MathF.Abs(step.X) < 2 && MathF.Abs(step.Y) < 2)
        {
            coin.Dispose();
            if (!_startTriggered)
                Tell(FirstReached);
            _startTriggered = true;
            return;
        }
        coin.Place += step;
        // Brings the size back towards the one at the start, 12 percent of the difference in each
        // frame.
        coin.Z += (coin.StartZ - coin.Z) * 0.12f;
        coin.Node.Scale = coin.Z;
    }
}
