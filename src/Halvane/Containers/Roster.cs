using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// A list of listeners that may join and leave while they are being called. Who joins during a dispatch is called by the next one; who
/// leaves before its turn is not called; who throws is logged and the others still run. Removing a member between dispatches moves the last
/// one into its place. For one thread.
/// </summary>
public sealed class Roster<T> where T : class
{
    const int NoFree = -1;

    // In the order of calling. A member removed during a dispatch leaves a hole until the outermost dispatch ends.
    Entry[] members = [];
    Slot[] slots = [];
    int count;
    int holes;
    int slotCount;
    int freeSlot = NoFree;
    int dispatchDepth;

    public int Count => count - holes;

    internal bool IsDispatching => dispatchDepth != 0;

    public RosterHandle Add(T member)
    {
        ArgumentNullException.ThrowIfNull(member);
        if (count == members.Length) Array.Resize(ref members, Math.Max(8, 2 * count));
        var slot = TakeSlot();
        members[count] = new() { Member = member, Slot = slot };
        slots[slot].Position = count++;
        return new(this, slot, slots[slot].Version);
    }

    /// <summary>Removes a member and resets its handle. A handle that was used already is ignored.</summary>
    public void Remove(ref RosterHandle handle)
    {
        var removed = handle;
        handle = default;
        if (!removed.IsActive) return;
        if (removed.owner != this) throw new ArgumentException("The handle was issued by a different instance.", nameof(handle));

        ref var slot = ref slots[removed.slot - 1];
        if (slot.Version != removed.version) return;
        var position = slot.Position;
        slot.Version++;
        slot.Position = freeSlot;
        freeSlot = removed.slot - 1;

        if (IsDispatching)
        {
            members[position].Member = null;
            holes++;
            return;
        }
        count--;
        if (position != count) Move(count, position);
        members[count] = default;
    }

    public void Dispatch(Action<T> action)
    {
        ArgumentNullException.ThrowIfNull(action);
        Dispatch(new ActionInvoker(action));
    }

    public void Dispatch<TArgument>(RosterAction<T, TArgument> action, in TArgument argument)
    {
        ArgumentNullException.ThrowIfNull(action);
        Dispatch(new ArgumentInvoker<TArgument>(action, argument));
    }

    internal void Dispatch<TInvoker>(TInvoker invoker) where TInvoker : struct, IRosterInvoker<T>
    {
        var present = count;
        dispatchDepth++;
        try
        {
            for (var i = 0; i < present; i++)
                if (members[i].Member is { } member) Invoke(ref invoker, member);
        }
        finally
        {
            if (--dispatchDepth == 0 && holes > 0) Compact();
        }
    }

    static void Invoke<TInvoker>(ref TInvoker invoker, T member) where TInvoker : struct, IRosterInvoker<T>
    {
        try
        {
            invoker.Invoke(member);
        }
        catch (Exception exception)
        {
            Cat.MeowException(exception, member as EngineObject);
        }
    }

    /// <summary>The slot that fell free last, or a new one.</summary>
    int TakeSlot()
    {
        if (freeSlot == NoFree)
        {
            if (slotCount == slots.Length) Array.Resize(ref slots, Math.Max(8, 2 * slotCount));
            return slotCount++;
        }
        var slot = freeSlot;
        freeSlot = slots[slot].Position;
        return slot;
    }

    void Move(int from, int to)
    {
        members[to] = members[from];
        slots[members[to].Slot].Position = to;
    }

    /// <summary>Closes the holes; the others keep their order.</summary>
    void Compact()
    {
        var kept = 0;
        for (var i = 0; i < count; i++)
            if (members[i].Member is not null) Move(i, kept++);
        Array.Clear(members, kept, count - kept);
        count = kept;
        holes = 0;
    }

    struct Entry
    {
        internal T? Member;
        internal int Slot;
    }

    struct Slot
    {
        /// <summary>Where the member stands; of a free slot, the next free one.</summary>
        internal int Position;
        internal int Version;
    }

    readonly struct ActionInvoker(Action<T> action) : IRosterInvoker<T>
    {
        public void Invoke(T member) => action(member);
    }

    readonly struct ArgumentInvoker<TArgument>(RosterAction<T, TArgument> action, TArgument argument) : IRosterInvoker<T>
    {
        readonly TArgument argument = argument;

        public void Invoke(T member) => action(member, argument);
    }
}
