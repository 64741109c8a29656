namespace Snoutkin.Engine;

public static class Angles
{
    /// <summary>The turn from one angle to another, from -180 to 180.</summary>
    public static float Shortest(float from, float to)
    {
        float turn = (to - from) % 360;
        return turn > 180 ? turn - 360 : turn < -180 ? turn + 360 : turn;
    }
}
