namespace Halvane;

/// <summary>Gives each language tag a one-byte index, so that a text can carry one for every character.</summary>
static class LanguageRegistry
{
    /// <summary>No language.</summary>
    public const byte Unset = 0;
    public const int MaxLanguages = 255;

    static readonly Lock syncRoot = new();
    static readonly Dictionary<string, byte> indexByTag = new(StringComparer.OrdinalIgnoreCase);
    static readonly nint[] handleByIndex = new nint[MaxLanguages + 1];
    static readonly string[] tagByIndex = new string[MaxLanguages + 1];
    static int count = 1;

    /// <summary>0 for what is no tag, and when all indices are taken.</summary>
    public static byte Register(string? tag)
    {
        if (!IsWellFormed(tag)) return Unset;
        lock (syncRoot)
        {
            if (indexByTag.TryGetValue(tag!, out var index)) return index;
            if (count > MaxLanguages) return Unset;
            index = (byte)count;
            handleByIndex[index] = HB.LanguageFromString(tag);
            tagByIndex[index] = tag!;
            indexByTag[tag!] = index;
            Volatile.Write(ref count, index + 1);
            return index;
        }
    }

    /// <summary>Subtags of one to eight letters or digits, the first of letters only.</summary>
    public static bool IsWellFormed(string? tag)
    {
        if (string.IsNullOrEmpty(tag)) return false;
        var first = true;
        foreach (var range in tag.AsSpan().SplitAny('-', '_'))
        {
            var subtag = tag.AsSpan(range);
            if (subtag.Length is 0 or > 8) return false;
            foreach (var letter in subtag)
                if (!char.IsAsciiLetter(letter) && (first || !char.IsAsciiDigit(letter))) return false;
            first = false;
        }
        return true;
    }

    public static nint GetHandle(byte index) => IsKnown(index) ? handleByIndex[index] : 0;
    public static string GetTag(byte index) => IsKnown(index) ? tagByIndex[index] : "";

    static bool IsKnown(byte index) => index != Unset && index < Volatile.Read(ref count);
}
