/*
 * Remembers a text's size, colour, fitting and alignment, and compares them with the current
 * values at each Diff. What differs is applied or marked dirty on the host, and the new values are
 * then noted for the next comparison.
 */
using Zarnock.Engine;

namespace Halvane;

[TypeGroup("Component Fields"), TypeDescription("Component font size, colour, wrap, auto-size, and alignment.")]
public class GlyphoraFieldsAnimationHandler : AnimationHandler
{
    float fontSize, minFontSize, maxFontSize;
    Color color;
    (bool WordWrap, bool AutoSize) fitting;
    (HorizontalAlignment, VerticalAlignment) alignment;

    protected override void OnBind(GlyphoraBase host) => Note(host);

    protected override void OnDiff(GlyphoraBase host)
    {
        // The host already holds the new values, so it is given the old ones to compare with.
        host.ApplySizeChanges(fontSize, minFontSize, maxFontSize, fitting.AutoSize);
        if (fitting.WordWrap != host.WordWrap) host.SetDirty(GlyphoraDirty.Layout);
        // Alignment only moves glyphs, while wrapping above needs a new layout.
        if (alignment != (host.HorizontalAlignment, host.VerticalAlignment)) host.SetDirty(GlyphoraDirty.Positions);
        if (color != host.Color) host.ApplyColorChange(color);
        Note(host);
    }

    void Note(GlyphoraBase host)
    {
        (fontSize, minFontSize, maxFontSize, color) = (host.FontSize, host.MinFontSize, host.MaxFontSize, host.Color);
        (fitting, alignment) = ((host.WordWrap, host.AutoSize), (host.HorizontalAlignment, host.VerticalAlignment));
    }
}
