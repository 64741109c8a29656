namespace Snoutkin.Client;

/// <summary>How many coins fly, how fast, and where to. Speeds are canvas units a second.</summary>
public sealed class CoinParticleConfig
{
    public static readonly Vec2 Nowhere = new(float.NegativeInfinity, float.NegativeInfinity);

    /// <summary>Where the number of coins lies between the least and the most.</summary>
    public float CoinNumRate = 1;
    public int MaxCoinNum = 70, MinCoinNum = 20;

    /// <summary>Coins a second.</summary>
    public float EmitSpeed = 220;
    public float StartScale = 0.4f, MaxEndScale = 2;

    /// <summary>Turns every coin's first direction, in degrees.</summary>
    public float EmitDegree;
    public float EmitAreaWidth, EmitAreaHeight;
    public float XMaxSpeed = 200, YSpeedAdjust;
    public float Gravity = -2200;

    /// <summary>The size at which a coin arrives where it is collected.</summary>
    public float EndScale = 0.5f;
    public bool IsEulerAngles = true;
    public Node? ContainerTrans;

    /// <summary>Seconds that a coin flies freely before it is collected.</summary>
    public float CollectDelay;

    /// <summary>In-sine draws each coin in one sweep; any other way steps it closer frame by frame.</summary>
    public Ease CollectEaseType = Ease.Linear;

    /// <summary>In the world.</summary>
    public Vec2 StartPosition;
    public Vec2 EndPosition = Nowhere;

    public bool BubbleEffectVisible;

    /// <summary>Hears what happens, with the effect's node.</summary>
    public Action<string, Node>? Callback;

    private int coinNumber;

    public int CoinNum => coinNumber < 1 ? coinNumber = (int)(CoinNumRate * (MaxCoinNum - MinCoinNum) + MinCoinNum) : coinNumber;

    public bool IsNeedCollect => EndPosition != Nowhere && MathF.Abs(CollectDelay) > 0.001f;
}
