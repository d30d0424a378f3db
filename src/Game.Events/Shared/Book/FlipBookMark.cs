/*
 * Shows one bookmark, with the colours of the book's style if it has one. FlipBookMarkController
 * calls Init as it adds the mark and SetSelected whenever the target page changes.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Shared;

/// <summary>The bookmark of a chapter: its number, or a tick once it is read.</summary>
public sealed class FlipBookMark : UiComponent
{
    /// <summary>How much further the mark of the open page stands out.</summary>
    const float Lift = 18;

    [Wired] internal Button m_button = null!;
    [Wired] internal Shape m_backImage = null!;
    [Wired] internal Glyphora m_numberText = null!;
    [Wired] internal Graphic m_checkImage = null!;
    EventBookStyle? m_style;

    public void Init(int markNumber, EventBookStyle? style)
    {
        // Must be set before SetSelected, which takes its colours from here. Without a style the
        // colours of the template stay, and only the lift tells the selected mark.
        m_style = style;
        m_numberText.SetText($"{markNumber + 1}");
        SetSelected(false);
    }

    public void SetSelected(bool isSelected)
    {
        if (m_style is { } style)
        {
            (m_backImage.Color, m_backImage.BorderColor) = isSelected
                ? (style.SelectMarkColor, style.SelectFrameMarkColor) : (style.UnselectMarkColor, style.UnselectFrameMarkColor);
            m_checkImage.Color = m_numberText.Color = isSelected ? style.SelectTextMarkColor : style.UnselectTextMarkColor;
        }
        m_backImage.Rect.AnchoredPosition = new(0, isSelected ? Lift : 0);
    }

    /// <summary>
    /// Number and tick share one place, so just one of them is enabled. Their colour is set on
    /// both, whichever is seen.
    /// </summary>
    public void SetCompleted(bool isCompleted) => (m_checkImage.Enabled, m_numberText.Enabled) = (isCompleted, !isCompleted);
}
