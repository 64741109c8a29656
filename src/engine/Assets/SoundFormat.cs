namespace Snoutkin.Engine;

/// <summary>Samples as 16-bit differences, which pack well: rate, then one number for each sample.</summary>
public static class SoundFormat
{
    public static byte[] Pack(ReadOnlySpan<float> samples, int rate)
    {
        var bytes = new byte[4 + samples.Length * 2];
        BitConverter.TryWriteBytes(bytes, rate);
        short last = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            short now = (short)MathF.Round(Math.Clamp(samples[i], -1, 1) * short.MaxValue);
            BitConverter.TryWriteBytes(bytes.AsSpan(4 + i * 2), (short)(now - last));
            last = now;
        }
        return bytes;
    }

    public static Sound Read(string name, byte[] data)
    {
        int rate = BitConverter.ToInt32(data);
        if (rate is < 4000 or > 192000)
            throw new InvalidDataException($"{name}: {rate} samples a second");
        var samples = new float[(data.Length - 4) / 2];
        short last = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            last += BitConverter.ToInt16(data, 4 + i * 2);
            samples[i] = last / (float)short.MaxValue;
        }
        return new Sound(name, samples, rate);
    }
}
