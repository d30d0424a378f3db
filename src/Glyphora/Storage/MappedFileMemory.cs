/*
 * Maps a file read-only and lends its bytes as memory without copying them. The constructor takes
 * the view's pointer, which serves GetSpan and Pin until Dispose gives it back and closes the view
 * and the file; from then on the pointer is null.
 */
using System.Buffers;
using System.IO.MemoryMappedFiles;

namespace Halvane;

/// <summary>A whole file as memory, read in place.</summary>
sealed unsafe class MappedFileMemory : MemoryManager<byte>
{
    readonly MemoryMappedFile file;
    readonly MemoryMappedViewAccessor accessor;
    readonly int length;
    byte* pointer;

    public MappedFileMemory(string path, int length)
    {
        this.length = length;
        file = MemoryMappedFile.CreateFromFile(path, FileMode.Open, null, 0, MemoryMappedFileAccess.Read);
        accessor = file.CreateViewAccessor(0, length, MemoryMappedFileAccess.Read);
        accessor.SafeMemoryMappedViewHandle.AcquirePointer(ref pointer);
        // The view starts where the system aligns it, and PointerOffset leads from there to the
        // byte asked for.
        pointer += accessor.PointerOffset;
    }

    /// <summary>Text that outlives its document fails here instead of reading memory that is gone.</summary>
    public override Span<byte> GetSpan()
    {
        ObjectDisposedException.ThrowIf(pointer is null, this);
        return new(pointer, length);
    }

    public override MemoryHandle Pin(int elementIndex = 0) => new(pointer + elementIndex);
    public override void Unpin() { }

    protected override void Dispose(bool disposing)
    {
        // A second call ends here, so the pointer is released once.
        if (pointer is null) return;
        pointer = null;
        accessor.SafeMemoryMappedViewHandle.ReleasePointer();
        accessor.Dispose();
        file.Dispose();
    }
}
