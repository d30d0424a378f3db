namespace Halvane;

/// <summary>Markup that was taken out of the source text, and what is shown in its place.</summary>
public readonly struct ProjectedRange(int start, int length, string? visible)
{
    public readonly int start = start;
    public readonly int length = length;

    /// <summary>Null when nothing is shown.</summary>
    public readonly string? visible = visible;
    public readonly int visibleWidth = visible is null ? 0 : UnicodeData.CountCodepoints(visible);

    public int End => start + length;
    public int VisibleWidth => visibleWidth;
}
