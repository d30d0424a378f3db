using System.IO.MemoryMappedFiles;
using Microsoft.Win32.SafeHandles;

namespace Halvane;

/// <summary>
/// Maps a file read-only. The file stays open all the time, so that it can be mapped again after it was deleted or replaced.
/// </summary>
sealed unsafe class MappedFontBacking : FontBacking
{
    readonly int length;
    SafeFileHandle? descriptor;
    MemoryMappedFile? file;
    MemoryMappedViewAccessor? mapping;

    public MappedFontBacking(string path, int length)
    {
        this.length = length;
        try
        {
            descriptor = File.OpenHandle(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            throw new IOException($"Unable to open mapped font file '{path}'.", error);
        }
    }

    protected override void OpenCore(out nint pointer, out int length)
    {
        ObjectDisposedException.ThrowIf(descriptor is null, this);
        (pointer, length) = (0, 0);
        try
        {
            file = MemoryMappedFile.CreateFromFile(descriptor, null, this.length, MemoryMappedFileAccess.Read, HandleInheritability.None, leaveOpen: true);
            mapping = file.CreateViewAccessor(0, this.length, MemoryMappedFileAccess.Read);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            return; // Somebody is writing the file, which has another size by now.
        }
        byte* first = null;
        // The reference that this takes on the view also outlives a finalizer of the view that runs too early.
        mapping.SafeMemoryMappedViewHandle.AcquirePointer(ref first);
        (pointer, length) = ((nint)first, this.length);
    }

    protected override void CloseCore()
    {
        mapping?.SafeMemoryMappedViewHandle.ReleasePointer();
        mapping?.Dispose();
        file?.Dispose();
        (mapping, file) = (null, null);
    }

    /// <summary>Closes the file of a backing that never gave out a lease.</summary>
    public void DisposeUnused() => Interlocked.Exchange(ref descriptor, null)?.Dispose();
}
