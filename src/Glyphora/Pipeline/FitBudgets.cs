namespace Halvane;

/// <summary>What is done to a text so that it fits its box, besides a smaller font.</summary>
public readonly struct FitBudgets(float trackingEm, float glyphScale, float lineHeightScale) : IEquatable<FitBudgets>
{
    /// <summary>Room between the glyphs, in em.</summary>
    public readonly float trackingEm = trackingEm;

    /// <summary>The width of the glyphs.</summary>
    public readonly float glyphScale = glyphScale;

    public readonly float lineHeightScale = lineHeightScale;

    public static FitBudgets Identity => new(0, 1, 1);

    /// <summary>Whether the glyphs stay as wide as they are.</summary>
    public bool IsAdvanceIdentity => trackingEm == 0 && glyphScale == 1;

    /// <summary>NaN equals nothing.</summary>
    public bool Equals(FitBudgets other) =>
        trackingEm == other.trackingEm && glyphScale == other.glyphScale && lineHeightScale == other.lineHeightScale;

    public override bool Equals(object? obj) => obj is FitBudgets other && Equals(other);
    public override int GetHashCode() => HashCode.Combine(trackingEm, glyphScale, lineHeightScale);

    public static bool operator ==(FitBudgets a, FitBudgets b) => a.Equals(b);
    public static bool operator !=(FitBudgets a, FitBudgets b) => !a.Equals(b);
}
