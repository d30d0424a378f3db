/*
 * Sets a rectangle's size from a ratio, either one side from the other or both from the parent.
 * Enabling and changes of mode, ratio, parent or size lead to Fit, which does nothing while the
 * component is inactive or already fitting.
 */
using System.Numerics;

namespace Zarnock.Engine.UI;

public enum AspectMode
{
    None,
    WidthControlsHeight,
    HeightControlsWidth,
    /// <summary>As large as it fits into the parent.</summary>
    FitInParent,
    /// <summary>As small as it still covers the parent.</summary>
    EnvelopeParent,
}

/// <summary>Keeps the ratio of width to height, right when either changes.</summary>
public sealed class AspectFitter : UiComponent
{
    AspectMode m_mode;
    float m_ratio = 1;
    bool m_isFitting;

    public AspectMode Mode
    {
        get => m_mode;
        set
        {
            m_mode = value;
            Fit();
        }
    }

    public float Ratio
    {
        get => m_ratio;
        set
        {
            // Kept above zero because Fit divides by it.
            m_ratio = Math.Clamp(value, 0.001f, 1000);
            Fit();
        }
    }

    protected override void OnEnabled() => Fit();
    protected override void OnParentChanged() => Fit();
    protected override void OnRectSizeChanged() => Fit();

    void Fit()
    {
        // Resizing the rectangle below can raise OnRectSizeChanged and so call Fit again; the flag
        // ends that recursion.
        if (m_isFitting || !IsActiveAndEnabled) return;
        m_isFitting = true;
        switch (m_mode)
        {
            case AspectMode.WidthControlsHeight:
                Rect.SetLength(1, Rect.Width / m_ratio);
                break;
            case AspectMode.HeightControlsWidth:
                Rect.SetLength(0, Rect.Height * m_ratio);
                break;
            case AspectMode.FitInParent or AspectMode.EnvelopeParent when Node.Parent?.Rect is { } parent:
                // Stretched anchors make the parent's changes felt here.
                (Rect.AnchorMin, Rect.AnchorMax, Rect.AnchoredPosition) = (Vector2.Zero, Vector2.One, Vector2.Zero);
                // In a parent of 200 x 100 with ratio 1, FitInParent follows the height: SizeDelta
                // (-100, 0), so 100 x 100. EnvelopeParent follows the width: (0, 100), so 200 x
                // 200.
                var isWider = parent.Height * m_ratio < parent.Width;
                var followsHeight = isWider == (m_mode == AspectMode.FitInParent);
                Rect.SizeDelta = followsHeight
                    ? new(parent.Height * m_ratio - parent.Width, 0)
                    : new(0, parent.Width / m_ratio - parent.Height);
                break;
        }
        m_isFitting = false;
    }
}
