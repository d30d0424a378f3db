namespace Halvane;

/// <summary>Arrays with spare room at their end.</summary>
static class RawValues
{
    public static void EnsureCapacity<T>(ref T[] values, int required)
    {
        if (values.Length < required) Array.Resize(ref values, Math.Max(required, 2 * values.Length));
    }

    /// <summary>Opens a gap whose entries keep what they held.</summary>
    public static void Insert<T>(ref T[] values, ref int used, int index, int count)
    {
        EnsureCapacity(ref values, used + count);
        Array.Copy(values, index, values, index + count, used - index);
        used += count;
    }

    public static void Remove<T>(T[] values, ref int used, int index, int count)
    {
        Array.Copy(values, index + count, values, index, used - index - count);
        used -= count;
    }
}
