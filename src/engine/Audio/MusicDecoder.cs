using Concentus;

namespace Snoutkin.Engine;

/// <summary>Unpacks music beside the main thread, always one block ahead of what is asked for.</summary>
internal sealed class MusicDecoder(Sound sound, bool isLooping)
{
    private const int PacketsAtOnce = 8;
    public const int BlockFrames = PacketsAtOnce * MusicFormat.PacketFrames;

    private readonly byte[] _packets = sound.Data;
    private float[] _block = new float[BlockFrames * 2], _ahead = new float[BlockFrames * 2];
    private IOpusDecoder? _decoder;
    private Task? _work;
    private int _next, _packetAt;

    /// <summary>Reads on, at most to the end of a block. Blocks come in their order; behind the last one comes the first again.</summary>
    /// <returns>How many numbers were written.</returns>
    public int Read(int frame, Span<float> into)
    {
        int inBlock = frame % BlockFrames * 2, read = Math.Min(into.Length, _block.Length - inBlock);
        if (inBlock == 0)
            TakeBlock();
        _block.AsSpan(inBlock, read).CopyTo(into);
        return read;
    }

    /// <summary>Begins with a later moment, before anything was read.</summary>
    public void GoTo(int frame)
    {
        // Opus needs some packets of pre-roll after a seek.
        int block = Math.Max(0, frame / BlockFrames - 1);
        Begin(block);
        for (; block * BlockFrames < frame; block++)
            TakeBlock();
    }

    private void TakeBlock()
    {
        (_work ?? Task.Run(DecodeNext)).GetAwaiter().GetResult();
        (_block, _ahead) = (_ahead, _block);
        _work = Task.Run(DecodeNext);
    }

    private void DecodeNext()
    {
        if (_next * BlockFrames >= sound.Frames)
        {
            if (!isLooping)
                return;
            _next = 0;
        }
        if (_next == 0)
            Begin(0);
        _next++;
        for (int i = 0; i < PacketsAtOnce; i++)
            DecodePacket(_ahead.AsSpan(i * MusicFormat.PacketFrames * 2, MusicFormat.PacketFrames * 2));
    }

    /// <summary>The packets before a block tune the decoder in.</summary>
    private void Begin(int block)
    {
        (_decoder, _packetAt, _next) = (MusicFormat.NewDecoder(), 0, block);
        for (int i = 0; i < block * PacketsAtOnce && _packetAt < _packets.Length; i++)
            _packetAt += 2 + BitConverter.ToUInt16(_packets, _packetAt);
        for (int i = 0; i < MusicFormat.LeadIn; i++)
            DecodePacket(_ahead);
    }

    private void DecodePacket(Span<float> into)
    {
        if (_packetAt >= _packets.Length)
            return;
        int length = BitConverter.ToUInt16(_packets, _packetAt);
        _decoder!.Decode(_packets.AsSpan(_packetAt + 2, length), into, MusicFormat.PacketFrames);
        _packetAt += 2 + length;
    }
}
