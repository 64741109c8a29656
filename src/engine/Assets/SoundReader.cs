namespace Snoutkin.Engine;

/// <summary>Unpacks a sound from its beginning, piece by piece; a looping one again and again.</summary>
public sealed class SoundReader(Sound sound, bool isLooping = false)
{
    private readonly MusicDecoder? _music = sound.IsMusic ? new MusicDecoder(sound, isLooping) : null;
    private readonly int _blockFrames = sound.IsMusic ? MusicDecoder.BlockFrames : SoundFormat.BlockFrames;
    private readonly float[] _block = new float[(sound.IsMusic ? MusicDecoder.BlockFrames : SoundFormat.BlockFrames) * 2];
    private SoundFormat.Channel _middle, _side;
    private int _at;

    public bool IsOver => _at >= sound.Frames && !isLooping || sound.Blocks.Length == 0;

    /// <summary>Goes on from a later moment, before anything was read.</summary>
    public void GoTo(float seconds)
    {
        int to = sound.Frames == 0 ? 0 : (int)MathF.Round(seconds * sound.Rate) % sound.Frames;
        // Small sound needs a moment before it is exact.
        int block = _music?.GoTo(Math.Max(0, to / _blockFrames - 1)) ?? 0;
        for (; block * _blockFrames < to; block++)
            UnpackBlock(block);
        _at = to;
    }

    /// <param name="into">Left and right by turns.</param>
    /// <returns>How many numbers were written: all that fit, or what was left.</returns>
    public int Read(Span<float> into)
    {
        int written = 0;
        while (written < into.Length && !IsOver)
        {
            if (_at >= sound.Frames)
                (_at, _middle, _side) = (0, default, default);
            int inBlock = _at % _blockFrames;
            if (inBlock == 0)
                UnpackBlock(_at / _blockFrames);
            int frames = Math.Min(Math.Min(_blockFrames - inBlock, sound.Frames - _at), (into.Length - written) / 2);
            _block.AsSpan(inBlock * 2, frames * 2).CopyTo(into[written..]);
            _at += frames;
            written += frames * 2;
        }
        return written;
    }

    private void UnpackBlock(int block)
    {
        if (_music != null)
        {
            _music.Unpack(_block);
            return;
        }
        var bytes = sound.Blocks.AsSpan(block * SoundFormat.BlockBytes * 2, SoundFormat.BlockBytes * 2);
        for (int i = 0; i < SoundFormat.BlockFrames; i++)
        {
            int middle = Next(ref _middle, bytes, i), side = Next(ref _side, bytes[SoundFormat.BlockBytes..], i);
            _block[i * 2] = (middle + side) / (float)short.MaxValue;
            _block[i * 2 + 1] = (middle - side) / (float)short.MaxValue;
        }
    }

    private static int Next(ref SoundFormat.Channel channel, ReadOnlySpan<byte> bytes, int i)
    {
        int off = bytes[1 + i / 2] >> i % 2 * 4 & 15, sign = bytes[SoundFormat.SignsAt + i / 8] >> i % 8 & 1;
        return channel.Next(bytes[0] >> 4, bytes[0] & 15, off - sign * 16);
    }
}
