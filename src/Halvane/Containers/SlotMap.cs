using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// Gives out handles to the places 0 to <see cref="Count"/> − 1 of arrays that the caller keeps. Removing one moves the last entry into its
/// place; the caller moves its own elements likewise.
/// </summary>
public sealed class SlotMap : IDisposable
{
    const int NoFree = -1;
    static long nextIdentity;

    PooledBuffer<Slot> slots;

    // The slot of each place.
    PooledBuffer<int> dense;
    int freeHead = NoFree;

    public int Count => dense.count;

    public SlotHandle HandleAt(int index)
    {
        if ((uint)index >= (uint)Count) throw new ArgumentOutOfRangeException(nameof(index), index, null);
        var slot = dense[index];
        return new(slot, slots[slot].Identity);
    }

    public void Reserve(int count)
    {
        if (count <= 0) return;
        slots.EnsureCapacity(count);
        dense.EnsureCapacity(count);
    }

    /// <summary>Adds an entry at the end.</summary>
    public SlotHandle Add()
    {
        dense.EnsureCapacity(Count + 1);
        if (freeHead == NoFree)
        {
            slots.Add(default);
            freeHead = slots.count - 1;
            slots[freeHead].NextFree = NoFree;
        }
        var slot = freeHead;
        freeHead = slots[slot].NextFree;
        slots[slot] = new() { Identity = NewIdentity(), Index = Count, NextFree = NoFree };
        dense.Add(slot);
        return new(slot, slots[slot].Identity);
    }

    public bool Contains(in SlotHandle handle) =>
        !handle.IsDefault && (uint)handle.slot < (uint)slots.count && slots[handle.slot].Identity == handle.Id;

    public bool TryGetIndex(in SlotHandle handle, out int index)
    {
        var found = Contains(handle);
        index = found ? slots[handle.slot].Index : -1;
        return found;
    }

    /// <summary>Says which place fell free and, unless it was the last one, from where an entry moved into it; −1 for neither.</summary>
    public bool Remove(in SlotHandle handle, out int removed, out int movedFrom)
    {
        movedFrom = -1;
        if (!TryGetIndex(handle, out removed)) return false;
        var last = Count - 1;
        if (removed != last)
        {
            movedFrom = last;
            dense[removed] = dense[last];
            slots[dense[last]].Index = removed;
        }
        dense.count = last;
        Free(handle.slot);
        return true;
    }

    public void Clear()
    {
        foreach (var slot in dense.Span) Free(slot);
        dense.FakeClear();
    }

    /// <summary>Gives the storage back. The map can be used again.</summary>
    public void Dispose()
    {
        slots.Return();
        dense.Return();
        freeHead = NoFree;
    }

    void Free(int slot)
    {
        slots[slot] = new() { Index = -1, NextFree = freeHead };
        freeHead = slot;
    }

    static long NewIdentity()
    {
        var identity = Interlocked.Increment(ref nextIdentity);
        return identity != 0 ? identity : Interlocked.Increment(ref nextIdentity);
    }

    [StructLayout(LayoutKind.Auto)]
    struct Slot
    {
        internal long Identity;
        internal int Index;
        internal int NextFree;
    }
}
