using Zarnock.Engine.UI;

namespace Halvane;

// What layouts ask. They do so between the two halves of a frame, when changed texts are shaped but have no size yet.
partial class Glyphora : ILayoutElement
{
    float cachedPreferredWidth;
    bool isPreferredWidthStale = true;

    void ILayoutElement.MeasureLayout(int axis)
    {
        // Nothing has changed since it was measured.
        if (IsResting) return;
        if (axis == 0) RefreshPreferredWidth();
        else EnsureLayoutComputed();
    }

    LayoutLength ILayoutElement.GetLayoutLength(int axis)
    {
        if (axis == 1)
        {
            if (!IsResting)
            {
                EnsureFirstPassComplete();
                EnsureLayoutComputed();
            }
            return new(0, PreferredHeight + Padding.Y + Padding.W);
        }
        if (isPreferredWidthStale) RefreshPreferredWidth();
        return new(0, cachedPreferredWidth + Padding.X + Padding.Z);
    }

    /// <summary>The width at which no line has to be wrapped, with the padding.</summary>
    public float GetMaxContentWidth()
    {
        EnsureFirstPassComplete();
        return Padding.X + PlainWidth + Padding.Z;
    }

    /// <summary>The least width at which no word has to be cut, with the padding.</summary>
    public float GetMinContentWidth()
    {
        EnsureFirstPassComplete();
        var width = PlainWidth;
        if (WordWrap && !IsWindowed && TextProcessor is { HasValidFirstPassData: true } processor)
        {
            EnsureLinesBroken();
            width = Math.Min(width, MathF.Ceiling(processor.UnbreakableWidth(AutoSize ? MinFontSize : FontSize)));
        }
        return Padding.X + width + Padding.Z;
    }

    /// <summary>The height that the text would like to have at a width, both with the padding.</summary>
    public float GetHeightForWidth(float width)
    {
        EnsureFirstPassComplete();
        var box = GetPaddedRect();
        var asked = LayoutWidth(new(box.XMin, box.YMin, Math.Max(0, width - Padding.X - Padding.Z), box.Height));
        if (AreClose(asked, LayoutWidth(box))) EnsureLayoutComputed(asked);
        else
        {
            MeasureLines(asked);
            // The lines at hand are not those of its own box now.
            SetDirty(GlyphoraDirty.Positions);
        }
        return PreferredHeight + Padding.Y + Padding.W;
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
