using System.Buffers;
using System.Runtime.InteropServices;

namespace Snoutkin.Engine;

/// <summary>
/// Megabytes that are needed for moments, with anything in them. The system has them back at once; the managed heap would
/// grow by a multiple of them and stay so.
/// </summary>
internal sealed unsafe class NativeBytes(int length) : MemoryManager<byte>
{
    private nint _start = (nint)NativeMemory.Alloc((nuint)length);

#pragma warning disable CA2015 // whoever takes the span holds on to its owner until the end
    ~NativeBytes() => Dispose(false);
#pragma warning restore CA2015

    /// <summary>Nothing after the end.</summary>
    public override Span<byte> GetSpan() => _start == 0 ? default : new Span<byte>((void*)_start, length);

    public override MemoryHandle Pin(int elementIndex = 0) => new((byte*)_start + elementIndex, pinnable: this);

    public override void Unpin() { }

    protected override void Dispose(bool disposing)
    {
        NativeMemory.Free((void*)Interlocked.Exchange(ref _start, 0));
        GC.SuppressFinalize(this);
    }
}
