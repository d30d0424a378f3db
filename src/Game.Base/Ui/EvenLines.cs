using System.Numerics;
using Halvane;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>Gives the lines of an explanation about the same length, so that its last one doesn't stand there with two words.</summary>
sealed class EvenLines(Glyphora label) : UiComponent
{
    /// <summary>Less than this nobody sees.</summary>
    const float Tolerance = 4;

    string m_text = "";
    float m_width;

    protected override void OnLateUpdate()
    {
        if (label.HorizontalAlignment != HorizontalAlignment.Center || m_width == Rect.Width && label.RawText.Span.SequenceEqual(m_text)) return;
        (m_text, m_width) = (label.RawText.ToString(), Rect.Width);
        var side = Math.Max((m_width - FindWidth()) / 2, 0);
        label.Padding = label.Padding with { X = side, Z = side };
    }

    /// <summary>The narrowest that needs no further line and cuts no word.</summary>
    float FindWidth()
    {
        var (height, narrow, wide) = (HeightAt(m_width), Math.Max(m_width / 2, label.GetMinContentWidth() - label.Padding.X - label.Padding.Z), m_width);
        if (height <= HeightAt(float.PositiveInfinity)) return m_width;
        while (wide - narrow > Tolerance)
        {
            var middle = (narrow + wide) / 2;
            if (HeightAt(middle) > height) narrow = middle;
            else wide = middle;
        }
        return wide;
    }

    float HeightAt(float width) => label.MeasureText(new() { maxWidth = width, padding = Vector4.Zero }).Y;
}
