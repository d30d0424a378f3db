/*
 * Pairs an OpenType tag, packed into a uint, with its value, and converts both from and to text.
 * The string constructor and TryParse share TryPackTag and so accept the same tags, but the first
 * throws where the second returns false. The uint constructor checks nothing.
 */
namespace Halvane;

/// <summary>An OpenType feature to switch: 0 off, 1 on, more to pick an alternate.</summary>
public readonly struct FontFeature : IEquatable<FontFeature>
{
    public FontFeature(uint tag, uint value) => (Tag, Value) = (tag, value);

    public FontFeature(string tag, int value)
    {
        if (!TryPackTag(tag, out var packed))
            throw new ArgumentException($"'{tag}' is not a one-to-four character printable ASCII OpenType tag.", nameof(tag));
        if (value < 0) throw new ArgumentOutOfRangeException(nameof(value), value, "An OpenType feature value cannot be negative.");
        (Tag, Value) = (packed, (uint)value);
    }

    public uint Tag { get; }
    public uint Value { get; }

    /// <summary>Reads <c>liga</c>, <c>-kern</c>, <c>salt=2</c>, <c>salt:2</c> or <c>salt 2</c>, the tag quoted or not.</summary>
    public static bool TryParse(ReadOnlySpan<char> token, out FontFeature feature)
    {
        feature = default;
        token = token.Trim();
        if (token.IsEmpty) return false;

        // The sign only sets the value used when no number follows: "-kern" gives 0, while
        // "-kern=2" gives 2.
        var value = token[0] == '-' ? 0 : 1;
        if (token[0] is '+' or '-') token = token[1..].TrimStart();
        if (token.IndexOfAny(" :=") is var split and >= 0)
        {
            if (!ParameterReader.ParseInt(token[(split + 1)..].Trim(), out value) || value < 0) return false;
            token = token[..split].TrimEnd();
        }
        // Quotes come off after the value is split away, so that "salt"=2 works with only the tag
        // quoted.
        if (token.Length >= 2 && (token[0] is '"' or '\'') && token[^1] == token[0]) token = token[1..^1];
        if (!TryPackTag(token, out var tag)) return false;
        feature = new(tag, (uint)value);
        return true;
    }

    /// <summary>
    /// Short tags are padded with spaces at the end, so "ab" packs as "ab" and two spaces. Empty
    /// text fails, which also rejects a lone sign.
    /// </summary>
    static bool TryPackTag(ReadOnlySpan<char> text, out uint tag)
    {
        tag = 0;
        if (text.Length is 0 or > 4 || text.ContainsAnyExceptInRange(' ', '~')) return false;
        char At(ReadOnlySpan<char> characters, int i) => i < characters.Length ? characters[i] : ' ';
        tag = HB.MakeTag(At(text, 0), At(text, 1), At(text, 2), At(text, 3));
        return true;
    }

    public bool Equals(FontFeature other) => Tag == other.Tag && Value == other.Value;
    public override bool Equals(object? obj) => obj is FontFeature other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(Tag, Value);

    public override string ToString()
    {
        // Unpacks from the highest byte down: 0x6C696761 reads "liga". Padding spaces are trimmed.
        ReadOnlySpan<char> tag = [(char)(Tag >> 24), (char)(Tag >> 16 & 0xFF), (char)(Tag >> 8 & 0xFF), (char)(Tag & 0xFF)];
        return $"{tag.TrimEnd()} {Value}";
    }
}
