using Zarnock.Engine;

namespace Halvane;

[TypeGroup("Component Fields"), TypeDescription("Component font size, colour, wrap, auto-size, and alignment.")]
public class GlyphoraFieldsAnimationHandler : AnimationHandler
{
    float fontSize, minFontSize, maxFontSize;
    Color color;
    (bool WordWrap, bool AutoSize) fitting;
    (HorizontalAlignment, VerticalAlignment) alignment;

    protected override void OnBind(GlyphoraBase host)
    {
        (fontSize, minFontSize, maxFontSize, color) = (host.FontSize, host.MinFontSize, host.MaxFontSize, host.Color);
        (fitting, alignment) = ((host.WordWrap, host.AutoSize), (host.HorizontalAlignment, host.VerticalAlignment));
    }

    protected override void OnDiff(GlyphoraBase host)
    {
        var dirty = GlyphoraDirty.None;
        if (Takes(ref fontSize, host.FontSize) | (Takes(ref minFontSize, host.MinFontSize) | Takes(ref maxFontSize, host.MaxFontSize)) & host.AutoSize
            || fitting != (host.WordWrap, host.AutoSize)) dirty |= GlyphoraDirty.Layout;
        if (alignment != (host.HorizontalAlignment, host.VerticalAlignment)) dirty |= GlyphoraDirty.Positions;
        if (color != host.Color) host.ApplyColorChange(color);
        (color, fitting, alignment) = (host.Color, (host.WordWrap, host.AutoSize), (host.HorizontalAlignment, host.VerticalAlignment));
        if (dirty != GlyphoraDirty.None) host.SetDirty(dirty);
    }

    /// <summary>Steps too small to count add up until they do.</summary>
    static bool Takes(ref float baseline, float current)
    {
        if (baseline.IsApproximately(current)) return false;
        baseline = current;
        return true;
    }
}
