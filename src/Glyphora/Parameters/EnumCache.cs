namespace Halvane;

/// <summary>The names and values of an enumeration, looked up once.</summary>
static class EnumCache<T>
{
    public static readonly string[] Names = Enum.GetNames(typeof(T));
    public static readonly T[] Values = [.. Enum.GetValuesAsUnderlyingType(typeof(T)).Cast<object>().Select(number => (T)Enum.ToObject(typeof(T), number))];

    static readonly int[] initialToIndex = BuildInitialMap(Names);

    /// <summary>The only name that begins with the letter, or -1.</summary>
    public static int InitialIndex(char c)
    {
        c = char.ToLowerInvariant(c);
        return char.IsAscii(c) ? initialToIndex[c] : -1;
    }

    static int[] BuildInitialMap(string[] names)
    {
        var map = new int[128];
        Array.Fill(map, -1);
        for (var i = 0; i < names.Length; i++)
        {
            var initial = char.ToLowerInvariant(names[i][0]);
            if (char.IsAscii(initial)) map[initial] = map[initial] == -1 ? i : -2;
        }
        for (var i = 0; i < map.Length; i++) map[i] = Math.Max(map[i], -1);
        return map;
    }
}
