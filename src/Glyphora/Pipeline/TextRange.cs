namespace Halvane;

/// <summary>Neighbouring places in a text, the first included and <see cref="End"/> not.</summary>
public readonly struct TextRange(int start, int length) : IEquatable<TextRange>
{
    public readonly int start = start;
    public readonly int length = length;

    public int End => start + length;

    public bool Contains(int index) => index >= start && index < End;
    public bool Overlaps(TextRange other) => start < other.End && other.start < End;
    public bool Overlaps(int otherStart, int otherEnd) => start < otherEnd && otherStart < End;

    /// <summary>Empty when the end lies before the start.</summary>
    public static TextRange Between(int start, int end) => new(start, Math.Max(0, end - start));

    /// <summary>What a text of so many places has of the range. The length may go far beyond it, to mean all that follows.</summary>
    public TextRange ClipTo(int count)
    {
        var from = Math.Clamp(start, 0, count);
        return new(from, (int)Math.Clamp((long)start + length, from, count) - from);
    }

    public TextRange Intersect(TextRange other) => Between(Math.Max(start, other.start), Math.Min(End, other.End));

    public bool Equals(TextRange other) => start == other.start && length == other.length;
    public override bool Equals(object? other) => other is TextRange range && Equals(range);
    public override int GetHashCode() => HashCode.Combine(start, length);
    public override string ToString() => $"{start}..{End}";

    public static bool operator ==(TextRange a, TextRange b) => a.Equals(b);
    public static bool operator !=(TextRange a, TextRange b) => !a.Equals(b);
}
