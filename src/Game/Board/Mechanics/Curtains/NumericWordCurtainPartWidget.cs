/*
 * Sizes one stripe and shows one of its two images, the first for an even colour index and the
 * second for an odd one.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Board;

/// <summary>One stripe of a curtain.</summary>
public sealed class NumericWordCurtainPartWidget : UiComponent
{
    [Wired] internal Graphic m_image1 = null!, m_image2 = null!;

    public void Initialize(Vector2 size, int colorIndex)
    {
        Rect.SizeDelta = size;
        (m_image1.Enabled, m_image2.Enabled) = (colorIndex % 2 == 0, colorIndex % 2 != 0);
    }
}
