namespace Halvane;

/// <summary>The symbols that have a command, by their name and by their character.</summary>
static partial class MathSymbols
{
    static readonly Dictionary<string, MathSymbolInfo> byName = [];
    static readonly Dictionary<int, MathAtomType> byCodepoint = [];

    // Of two commands for one character, the first gives it its class.
    static MathSymbols()
    {
        Define(MathAtomType.Ord, Greek);
        Define(MathAtomType.Bin, BinaryOperators);
        Define(MathAtomType.Rel, Relations);
        Define(MathAtomType.Op, LargeOperators);
        Define(MathAtomType.Open, Openers);
        Define(MathAtomType.Close, Closers);
        Define(MathAtomType.Punct, Punctuation);
        Define(MathAtomType.Ord, Miscellany);
        Define(MathAtomType.Inner, Dots);
        Define(MathAtomType.Ord, Uprights);
        foreach (var (name, mark) in Pairs(Accents)) byName.Add(name, new(-1, MathAtomType.Ord, mark));
        foreach (var name in Words(NamedOperators)) byName.Add(name, new(0, MathAtomType.Op));
    }

    /// <summary>The name comes without its backslash.</summary>
    public static bool TryLookup(ReadOnlySpan<char> commandName, out MathSymbolInfo info) =>
        byName.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(commandName, out info);

    /// <summary>For a character beyond ASCII that is written as itself. One that is not known is ordinary.</summary>
    public static bool TryLookupCodepoint(int codepoint, out MathAtomType atomType) => byCodepoint.TryGetValue(codepoint, out atomType);

    static void Define(MathAtomType atomType, string table)
    {
        foreach (var (name, codepoint) in Pairs(table))
        {
            byName.Add(name, new(codepoint, atomType));
            if (codepoint > 127) byCodepoint.TryAdd(codepoint, atomType);
        }
    }

    static IEnumerable<(string Name, int Codepoint)> Pairs(string table) => Words(table).Chunk(2).Select(pair => (pair[0], char.ConvertToUtf32(pair[1], 0)));

    static string[] Words(string table) => table.Split([' ', '\r', '\n'], StringSplitOptions.RemoveEmptyEntries);
}
