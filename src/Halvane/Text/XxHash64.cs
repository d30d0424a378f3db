/*
 * Takes input of 32 bytes or more through four lanes in HashStripes, which merges them into one
 * hash; shorter input starts from the seed and a constant. HashBytes then folds in the length and
 * the remaining bytes, in steps of 8, 4 and 1, and mixes the result. The arithmetic counts on
 * overflow wrapping around at 64 bits.
 */
using System.Buffers.Binary;
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>The 64-bit xxHash, for cache keys: fast, the same on every machine, no protection against chosen collisions.</summary>
public static class XxHash64
{
    const ulong Prime1 = 11400714785074694791;
    const ulong Prime2 = 14029467366897019727;
    const ulong Prime3 = 1609587929392839161;
    const ulong Prime4 = 9650029242287828579;
    const ulong Prime5 = 2870177450012600261;

    /// <summary>Hashes the elements as they lie in memory.</summary>
    public static ulong Hash<T>(ReadOnlySpan<T> values, ulong seed) where T : unmanaged => HashBytes(MemoryMarshal.AsBytes(values), seed);

    public static ulong HashBytes(ReadOnlySpan<byte> bytes, ulong seed)
    {
        // Taken first, because HashStripes moves the span past what it has read.
        var length = (ulong)bytes.Length;
        var hash = bytes.Length < 32 ? seed + Prime5 : HashStripes(ref bytes, seed);
        hash += length;

        // At most 31 bytes are left here: of 45, a stripe has taken 32, this loop takes 8, the
        // next step 4 and the last loop 1.
        for (; bytes.Length >= 8; bytes = bytes[8..]) hash = Combine(hash, ReadU64(bytes));
        if (bytes.Length >= 4)
        {
            hash = BitOperations.RotateLeft(hash ^ ReadU32(bytes) * Prime1, 23) * Prime2 + Prime3;
            bytes = bytes[4..];
        }
        foreach (var single in bytes) hash = BitOperations.RotateLeft(hash ^ single * Prime5, 11) * Prime1;

        // The shift binds tighter than the xor: high bits are folded onto low ones, and the
        // multiplication carries them up again.
        hash = (hash ^ hash >> 33) * Prime2;
        hash = (hash ^ hash >> 29) * Prime3;
        return hash ^ hash >> 32;
    }

    /// <summary>Folds one more value into a hash, without the final mixing.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public static ulong Combine(ulong hash, ulong value) => BitOperations.RotateLeft(hash ^ Round(0, value), 27) * Prime1 + Prime4;

    static ulong HashStripes(ref ReadOnlySpan<byte> bytes, ulong seed)
    {
        var (a, b, c, d) = (seed + Prime1 + Prime2, seed + Prime2, seed, seed - Prime1);
        for (; bytes.Length >= 32; bytes = bytes[32..])
        {
            a = Round(a, ReadU64(bytes));
            b = Round(b, ReadU64(bytes[8..]));
            c = Round(c, ReadU64(bytes[16..]));
            d = Round(d, ReadU64(bytes[24..]));
        }
        // Unequal rotations make the sum depend on which lane holds which value; a plain sum would
        // not.
        var hash = BitOperations.RotateLeft(a, 1) + BitOperations.RotateLeft(b, 7)
            + BitOperations.RotateLeft(c, 12) + BitOperations.RotateLeft(d, 18);
        return MergeRound(MergeRound(MergeRound(MergeRound(hash, a), b), c), d);
    }

    static ulong Round(ulong lane, ulong value) => BitOperations.RotateLeft(lane + value * Prime2, 31) * Prime1;

    static ulong MergeRound(ulong hash, ulong lane) => (hash ^ Round(0, lane)) * Prime1 + Prime4;

    /// <summary>
    /// The byte order is fixed, so the same bytes give the same number on any processor.
    /// </summary>
    static ulong ReadU64(ReadOnlySpan<byte> bytes) => BinaryPrimitives.ReadUInt64LittleEndian(bytes);

    static uint ReadU32(ReadOnlySpan<byte> bytes) => BinaryPrimitives.ReadUInt32LittleEndian(bytes);
}
