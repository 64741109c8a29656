/*
 * Creates the coins and their flashes out of two pools. EmitCoin takes a node, gives it a random
 * place, speed, spin and growth, and adds it to _animatCoins, from where Update moves it on. A
 * coin goes back through TakeBack when it is disposed of, a flash when its last tween is gone. The
 * pools are static and made at first use, so later effects reuse the same nodes.
 */
namespace Snoutkin.Client;

// New coins, and the flash that comes with each.
public sealed partial class CoinParticleEffect
{
    private const float CoinWidth = 96, CoinHeight = 124, FlashSeconds = 0.6f;

    private static float Chance => Random.Shared.NextSingle();

    private void EmitCoin()
    {
        var config = _configData;
        float animSpeed = Chance * 12 + 24;
        // Sideways between -XMaxSpeed and XMaxSpeed, upwards between 950 and 1350 before the
        // adjustment.
        float speedX = config.XMaxSpeed * (2 * Chance - 1), speedY = Chance * 400 + 950 + config.YSpeedAdjust;
        _coinPool ??= PoolOf("WheelCoin", s_coinFrameList.FirstOrDefault());
        var node = _coinPool.Retrive();
        node.SetParent(Node);
        node.LocalPosition = (config.EmitAreaWidth * (Chance - 0.5f), config.EmitAreaHeight * (Chance - 0.5f));
        node.Scale = config.StartScale;
        node.Rotation = config.IsEulerAngles ? Chance * 360 : 0;
        var speed = Turned(speedX, speedY, config.EmitDegree);
        var size = new Vec2(CoinWidth, CoinHeight) * config.MaxEndScale;
        // Half the screen and half a coin at its largest, so a coin is wholly out of sight before
        // it counts as gone. The bounds are local to the effect: with a half width of 600 and the
        // effect at x = 100, they are -700 and 500. There is no upper one, since gravity brings
        // high coins back.
        var half = (GameConfig.ReferenceResolution + size) * 0.5f;
        _animatCoins.Add(new AnimatCoin(node, TakeBack)
        {
            FrameInterval = 1 / animSpeed,
            CurSpeedX = speed.X,
            CurSpeedY = speed.Y,
            Gravity = config.Gravity,
            Z = config.StartScale,
            StartZ = config.StartScale,
            Vz = MathF.Abs(speedX) * Chance * 0.4f / 250 + 0.05f,
            Az = (250 - MathF.Abs(speedX)) * 0.01f / 250 + 0.02f + (Chance > 0.9f ? 1.5f : 0),
            XEaseRate = Chance * 0.04f + 0.06f,
            YEaseRate = Chance * 0.04f + 0.06f,
            LeftBound = -half.X - Node.LocalPosition.X,
            RightBound = half.X - Node.LocalPosition.X,
            BottomBound = -half.Y - Node.LocalPosition.Y,
        });
        _emitted++;
        if (config.BubbleEffectVisible)
            ShowFlash();
    }

    private static void TakeBack(Node coin)
    {
        // A tween left running would go on moving the node after another coin has taken it over.
        Tween.KillOf(coin);
        _coinPool!.Recycle(coin);
    }

    /// <summary>The direction turned clockwise by some degrees, at the same speed.</summary>
    private static Vec2 Turned(float x, float y, float degrees)
    {
        if (MathF.Abs(degrees) < 0.00001f)
            return (x, y);
        // The angle is measured from straight up, so sine gives x and cosine gives y: (0, 1000)
        // turned by 90 degrees becomes (1000, 0). It needs a y above 0, as Atan alone cannot tell
        // up from down.
        var (sin, cos) = MathF.SinCos(MathF.Atan(x / y) + degrees * MathF.PI / 180);
        return MathF.Sqrt(x * x + y * y) * new Vec2(sin, cos);
    }

    private void ShowFlash()
    {
        if (Global.Assets.GetWheelCommonSprite("CoinFlashBubble") is not { } sprite)
            return;
        _effectPool ??= PoolOf("CoinFlash", sprite);
        // A flash from the pool is still small and faded from its last use, so its scale and alpha
        // are set anew below.
        var flash = _effectPool.Retrive();
        var image = flash.Get<Image>()!;
        flash.SetParent(Node);
        // First among the children, and so drawn behind the coins.
        flash.SetAsFirstSibling();
        (image.Alpha, flash.Scale) = (1, 0.4f);
        flash.LocalPosition = (30 - Chance * 60, 30 - Chance * 60);
        flash.ScaleTo(0.1f, FlashSeconds);
        image.FadeTo(0, FlashSeconds);
        flash.LocalMoveTo(((Chance * 2 - 1) * 120, Chance * 120), FlashSeconds).OnGone(() => _effectPool.Recycle(flash));
    }
}
