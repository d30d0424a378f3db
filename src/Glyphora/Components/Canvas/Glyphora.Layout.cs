using Zarnock.Engine.UI;

namespace Halvane;

// What layouts ask. They do so between the two halves of a frame, when changed texts are shaped but have no size yet.
partial class Glyphora : ILayoutElement
{
    float cachedPreferredWidth;
    bool isPreferredWidthStale = true;

    void ILayoutElement.MeasureLayout(int axis)
    {
        if (axis == 0) RefreshPreferredWidth();
        else EnsureLayoutComputed();
    }

    LayoutLength ILayoutElement.GetLayoutLength(int axis)
    {
        if (axis == 1)
        {
            EnsureFirstPassComplete();
            EnsureLayoutComputed();
            return new(0, PreferredHeight + Padding.Y + Padding.W);
        }
        if (isPreferredWidthStale) RefreshPreferredWidth();
        return new(0, cachedPreferredWidth + Padding.X + Padding.Z);
    }

    void RefreshPreferredWidth()
    {
        EnsureFirstPassComplete();
        cachedPreferredWidth = PlainWidth;
        isPreferredWidthStale = false;
    }

    /// <summary>The width without any wrapping.</summary>
    float PlainWidth => IsWindowed && !WordWrap ? DocumentContentWidth : TextProcessor?.GetPreferredWidth(ShapingFontSize, MeasureTrailingWhitespace) ?? 0;
}
