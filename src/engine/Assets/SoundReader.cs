using System.Runtime.InteropServices;

namespace Snoutkin.Engine;

/// <summary>Reads a sound from its beginning, piece by piece; a looping one again and again.</summary>
public sealed class SoundReader(Sound sound, bool isLooping = false)
{
    private readonly MusicDecoder? _music = sound.IsPacked ? new MusicDecoder(sound, isLooping) : null;
    private int _at;

    public bool IsOver => _at >= sound.Frames && !isLooping || sound.Data.Length == 0;

    /// <summary>Goes on from a later moment, before anything was read.</summary>
    public void GoTo(float seconds)
    {
        _at = sound.Frames == 0 ? 0 : (int)MathF.Round(seconds * sound.Rate) % sound.Frames;
        _music?.GoTo(_at);
    }

    /// <param name="into">Left and right by turns.</param>
    /// <returns>How many numbers were written: all that fit, or what was left.</returns>
    public int Read(Span<float> into)
    {
        int written = 0;
        while (written < into.Length && !IsOver)
        {
            if (_at >= sound.Frames)
                _at = 0;
            var piece = into.Slice(written, Math.Min(into.Length - written, (sound.Frames - _at) * 2));
            int read = _music?.Read(_at, piece) ?? ReadPlain(piece);
            _at += read / 2;
            written += read;
        }
        return written;
    }

    private int ReadPlain(Span<float> into)
    {
        var samples = MemoryMarshal.Cast<byte, short>(sound.Data)[(_at * 2)..];
        for (int i = 0; i < into.Length; i++)
            into[i] = samples[i] / (float)short.MaxValue;
        return into.Length;
    }
}
