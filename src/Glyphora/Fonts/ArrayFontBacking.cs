/*
 * Pins the font array while the backing is open, so the garbage collector cannot move it under the
 * pointer handed out.
 */
using System.Runtime.InteropServices;

namespace Halvane;

sealed class ArrayFontBacking(byte[] data) : FontBacking
{
    GCHandle handle;

    protected override void OpenCore(out nint pointer, out int length)
    {
        handle = GCHandle.Alloc(data, GCHandleType.Pinned);
        (pointer, length) = (handle.AddrOfPinnedObject(), data.Length);
    }

    protected override void CloseCore()
    {
        if (handle.IsAllocated) handle.Free();
    }
}
