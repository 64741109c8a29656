namespace Snoutkin.Content;

/// <summary>
/// A small hall. Sound is blurred and runs through eight delays of different length; what comes out, a little duller, goes
/// back into all of them.
/// </summary>
internal sealed class Room(int rate, float ringing)
{
    private const float Blur = .7f, Dullness = .35f;
    private static readonly float[] Blurs = [.0031f, .0047f, .0089f, .0127f, .0037f, .0053f, .0079f, .0139f];
    private static readonly float[] Delays = [.0371f, .0437f, .0503f, .0571f, .0641f, .0727f, .0811f, .0907f];

    private readonly float[][] _blurs = [.. Blurs.Select(s => new float[(int)(s * rate)])], _delays = [.. Delays.Select(s => new float[(int)(s * rate)])];
    private readonly float[] _shares = [.. Delays.Select(s => MathF.Pow(.001f, s / ringing))], _ends = new float[Delays.Length];
    private int _at;

    public (float Left, float Right) Next(float left, float right)
    {
        left = Blurred(left, 0);
        right = Blurred(right, 1);
        float sum = 0;
        for (int i = 0; i < _ends.Length; i++)
        {
            _ends[i] += (1 - Dullness) * (_delays[i][_at % _delays[i].Length] * _shares[i] - _ends[i]);
            sum += _ends[i] / 4;
        }
        for (int i = 0; i < _ends.Length; i++)
            _delays[i][_at % _delays[i].Length] = (i % 2 == 0 ? left : right) + _ends[i] - sum;
        _at++;
        return (_ends[0] - _ends[2] + _ends[4] - _ends[6], _ends[1] - _ends[3] + _ends[5] - _ends[7]);
    }

    private float Blurred(float value, int side)
    {
        for (int i = side * 4; i < side * 4 + 4; i++)
        {
            ref float held = ref _blurs[i][_at % _blurs[i].Length];
            float now = value - Blur * held;
            value = held + Blur * now;
            held = now;
        }
        return value;
    }
}
