namespace Halvane;

/// <summary>Shows a laid out text several times in a row. Copy 0 is the text where it is; by default there is no other.</summary>
public readonly struct ContentRepeat : IEquatable<ContentRepeat>
{
    readonly int extra;

    /// <param name="period">From one copy to the next.</param>
    /// <param name="first">The first copy, 0 or less.</param>
    /// <param name="end">One past the last copy.</param>
    public ContentRepeat(float period, int first, int end)
    {
        if (!(period > 0) || float.IsPositiveInfinity(period))
            throw new ArgumentOutOfRangeException(nameof(period), period, "A repeat period must be positive and finite.");
        if (first > 0 || end <= 0)
            throw new ArgumentOutOfRangeException(nameof(first), $"Copies {first}..{end} leave out the laid-out content.");
        (Period, First, extra) = (period, first, end - first - 1);
    }

    public float Period { get; }
    public int First { get; }
    public int End => First + extra + 1;
    public bool IsActive => extra > 0;

    public float Offset(int copy) => Period * copy;

    /// <summary>The copy that is seen at a place.</summary>
    public int CopyAt(float x, float origin) => IsActive ? (int)Math.Clamp(MathF.Floor((x - origin) / Period), First, First + extra) : 0;

    public bool Equals(ContentRepeat other) => Period.Equals(other.Period) && First == other.First && extra == other.extra;
    public override bool Equals(object? obj) => obj is ContentRepeat other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(Period, First, extra);

    public static bool operator ==(ContentRepeat a, ContentRepeat b) => a.Equals(b);
    public static bool operator !=(ContentRepeat a, ContentRepeat b) => !a.Equals(b);
}
