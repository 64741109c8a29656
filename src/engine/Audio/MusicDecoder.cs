using Concentus;

namespace Snoutkin.Engine;

/// <summary>Unpacks music beside the main thread, always one block ahead of what is asked for.</summary>
internal sealed class MusicDecoder(Sound sound, bool isLooping)
{
    private const int PacketsAtOnce = 8;
    public const int BlockFrames = PacketsAtOnce * MusicFormat.PacketFrames;

    private readonly byte[] _packets = sound.Blocks;
    private readonly float[] _ahead = new float[BlockFrames * 2];
    private IOpusDecoder? _decoder;
    private Task? _work;
    private int _next, _at;

    /// <summary>Blocks come in their order; behind the last one comes the first again.</summary>
    public void Unpack(Span<float> into)
    {
        _work ??= Task.Run(DecodeNext);
        _work.GetAwaiter().GetResult();
        _ahead.CopyTo(into);
        _work = Task.Run(DecodeNext);
    }

    /// <summary>Begins with a later block. The packets before it tune the decoder in.</summary>
    public int GoTo(int block)
    {
        if (block == 0)
            return 0;
        for (int i = 0; i < block * PacketsAtOnce && _at < _packets.Length; i++)
            _at += 2 + BitConverter.ToUInt16(_packets, _at);
        _decoder = MusicFormat.NewDecoder();
        for (int i = 0; i < MusicFormat.LeadIn; i++)
            DecodePacket(_ahead);
        return _next = block;
    }

    private void DecodeNext()
    {
        if (_next * BlockFrames >= sound.Frames)
        {
            if (!isLooping)
                return;
            _next = 0;
        }
        if (_next++ == 0)
        {
            (_decoder, _at) = (MusicFormat.NewDecoder(), 0);
            for (int i = 0; i < MusicFormat.LeadIn; i++)
                DecodePacket(_ahead);
        }
        for (int i = 0; i < PacketsAtOnce; i++)
            DecodePacket(_ahead.AsSpan(i * MusicFormat.PacketFrames * 2, MusicFormat.PacketFrames * 2));
    }

    private void DecodePacket(Span<float> into)
    {
        if (_at >= _packets.Length)
            return;
        int length = BitConverter.ToUInt16(_packets, _at);
        _decoder!.Decode(_packets.AsSpan(_at + 2, length), into, MusicFormat.PacketFrames);
        _at += 2 + length;
    }
}
