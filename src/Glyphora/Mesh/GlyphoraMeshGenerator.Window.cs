using Zarnock.Engine;

namespace Halvane;

// The mesh of a long text has only what is seen, and some of what is around it. Windows lie in the mesh, y pointing up.
partial class GlyphoraMeshGenerator
{
    /// <summary>How much further than it is seen a text is made, in font sizes.</summary>
    const float WindowMargin = 4;

    Rect? visibleRect;

    /// <summary>What was seen when the mesh was made.</summary>
    Rect? emittedWindow;

    /// <summary>Null for the whole text.</summary>
    public void SetVisibleRect(Rect? visible) => visibleRect = visible;

    /// <summary>The glyphs to make, in the text's box.</summary>
    public Rect? GlyphWindow
    {
        get
        {
            if (visibleRect is not { } visible) return null;
            if (visible is not { Width: > 0, Height: > 0 }) return default(Rect);
            var margin = WindowMargin * FontSize;
            return new(visible.X - rectOffset.X - margin, rectOffset.YMax - visible.YMax - margin, visible.Width + 2 * margin, visible.Height + 2 * margin);
        }
    }

    public bool IsLocalBandVisible(float yLow, float yHigh) =>
        visibleRect is not { } visible || visible is { Width: > 0, Height: > 0 } && yHigh >= visible.YMin && yLow <= visible.YMax;

    /// <summary>Whether the mesh has what is in a rectangle.</summary>
    public bool OverlapsEmittedWindow(Rect bounds) => emittedWindow is not { } window || Normalized(bounds).Overlaps(Normalized(window));

    static Rect Normalized(Rect rect) =>
        new(Math.Min(rect.XMin, rect.XMax), Math.Min(rect.YMin, rect.YMax), Math.Abs(rect.Width), Math.Abs(rect.Height));

    /// <summary>Whether more is seen now than the mesh was made for.</summary>
    public bool WindowRequiresRemesh(Rect? window)
    {
        if (window is not { } seen || emittedWindow is not { } made) return window.HasValue != emittedWindow.HasValue;
        return seen.XMin < made.XMin || seen.XMax > made.XMax || seen.YMin < made.YMin || seen.YMax > made.YMax;
    }
}
