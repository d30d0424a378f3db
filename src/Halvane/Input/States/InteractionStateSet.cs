/*
 * Packs a surface's states into 64 bits, so that sets are merged and matched with plain bit
 * operations. State 1 has the lowest bit and state 64 the highest; state 3 has the value 4.
 */
using System.Numerics;

namespace Halvane;

/// <summary>The states that a surface is in.</summary>
public record struct InteractionStateSet(ulong Bits)
{
    public static InteractionStateSet Empty => default;

    public readonly bool IsEmpty => Bits == 0;
    public readonly int Count => BitOperations.PopCount(Bits);

    /// <summary>The bit of a state; none for 0.</summary>
    public static ulong Mask(int id) => id == 0 ? 0 : 1UL << id - 1;

    /// <summary>
    /// False for None, whose mask is 0.
    /// </summary>
    public readonly bool Has(InteractionState state) => (Bits & Mask(state.Id)) != 0;

    public void Set(InteractionState state, bool held) => Bits = held ? Bits | Mask(state.Id) : Bits & ~Mask(state.Id);

    public void Clear() => Bits = 0;

    public void UnionWith(in InteractionStateSet other) => Bits |= other.Bits;

    public override readonly string ToString()
    {
        // A lambda in a struct can't capture this, so it gets a copy.
        var bits = Bits;
        return IsEmpty ? "(resting)" : string.Join(" + ", InteractionStates.Names.Where((_, index) => (bits & Mask(index + 1)) != 0));
    }
}
