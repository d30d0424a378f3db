/*
 * Reads outside an array, or from a null one, give zero, and writes are clipped to the part of the
 * half-open range that exists, without growing the array.
 */
namespace Halvane;

/// <summary>Reads and writes values of code points in arrays that may be missing or too short.</summary>
static class ModifierBufferExtensions
{
    public static bool HasFlag(this byte[]? flags, int index) => ValueOrDefault(flags, index) != 0;
    public static bool HasFlag(this ushort[]? flags, int index) => ValueOrDefault(flags, index) != 0;
    public static bool HasValue(this uint[]? values, int index) => ValueOrDefault(values, index) != 0;
    public static uint GetValueOrDefault(this uint[]? values, int index) => ValueOrDefault(values, index);

    /// <summary>
    /// A null array becomes an empty span, which gives false.
    /// </summary>
    public static bool HasAnyFlags(this byte[]? flags) => flags.AsSpan().ContainsAnyExcept((byte)0);
    public static bool HasAnyFlags(this ushort[]? flags) => flags.AsSpan().ContainsAnyExcept((ushort)0);

    public static void SetFlagRange(this byte[]? flags, int start, int end) => Fill(flags, start, end, (byte)1);
    public static void SetValueRange(this uint[]? values, int start, int end, uint value) => Fill(values, start, end, value);

    /// <summary>
    /// As uint a negative index is huge, so one comparison rejects both ends.
    /// </summary>
    static T ValueOrDefault<T>(T[]? values, int index) where T : struct => (uint)index < (uint)(values?.Length ?? 0) ? values![index] : default;

    static void Fill<T>(T[]? values, int start, int end, T value)
    {
        start = Math.Max(start, 0);
        // A null array makes this 0, so nothing is filled; with length 5, a range from 3 to 9
        // fills 3 and 4.
        end = Math.Min(end, values?.Length ?? 0);
        if (start < end) values.AsSpan(start, end - start).Fill(value);
    }
}
