using System.Numerics;

namespace Snoutkin.Engine;

/// <summary>What a clip can change about a part. Places, turns and sizes are changes of how the part stands when nothing plays.</summary>
[Flags]
internal enum ClipChannels { None = 0, Move = 1, Scale = 2, Rotation = 4, Alpha = 8, Color = 16, Picture = 32, Active = 64 }

/// <param name="Ease">How the value before comes to this one; none holds it until the time has come.</param>
internal readonly record struct ClipKey(float Time, Vector4 Value, Ease? Ease, string Picture = "");

/// <summary>One value of one part over the time of a clip.</summary>
internal sealed record ClipTrack(string Part, ClipChannels Channel, ClipKey[] Keys)
{
    public void Sample(float time, ref ClipPose pose)
    {
        int next = 0;
        while (next < Keys.Length && Keys[next].Time <= time)
            next++;
        ref readonly var from = ref Keys[Math.Max(0, next - 1)];
        var value = from.Value;
        if (next > 0 && next < Keys.Length && Keys[next].Ease is { } ease)
            value = Vector4.Lerp(value, Keys[next].Value, Easing.At(ease, (time - from.Time) / (Keys[next].Time - from.Time)));
        switch (Channel)
        {
            case ClipChannels.Move: pose.Move = new Vec2(value.X, value.Y); break;
            case ClipChannels.Scale: pose.Scale = new Vec2(value.X, value.Y); break;
            case ClipChannels.Rotation: pose.Rotation = value.X; break;
            case ClipChannels.Alpha: pose.Alpha = value.X; break;
            case ClipChannels.Color: pose.Color = new Color(value.X, value.Y, value.Z, value.W); break;
            case ClipChannels.Active: pose.IsActive = value.X > 0; break;
            case ClipChannels.Picture: pose.Picture = from.Picture; break;
        }
    }
}

/// <summary>How a part stands, compared with its rest.</summary>
internal struct ClipPose
{
    public static readonly ClipPose Rest = new() { Scale = Vec2.One, Alpha = 1, Color = Color.White, IsActive = true };

    public Vec2 Move, Scale;
    public float Rotation, Alpha;
    public Color Color;
    public bool IsActive;
    public string? Picture;

    /// <summary>Pictures and switches change at once, everything else goes over.</summary>
    public static ClipPose Mix(in ClipPose a, in ClipPose b, float t) => b with
    {
        Move = Vec2.Lerp(a.Move, b.Move, t),
        Scale = Vec2.Lerp(a.Scale, b.Scale, t),
        Rotation = a.Rotation + (b.Rotation - a.Rotation) * t,
        Alpha = a.Alpha + (b.Alpha - a.Alpha) * t,
        Color = Color.Lerp(a.Color, b.Color, t),
    };
}
