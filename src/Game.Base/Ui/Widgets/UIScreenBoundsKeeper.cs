using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Shifts something sideways, such as a bubble at the edge of a screen, so that all of it can be seen.</summary>
public sealed class UIScreenBoundsKeeper : UiComponent
{
    [Wired] internal UiRect m_targetTransform = null!;
    /// <summary>Mark how far the target reaches.</summary>
    [Wired] internal UiRect m_leftPoint = null!, m_rightPoint = null!;
    /// <summary>Begins at the target's own place each time.</summary>
    internal bool m_resetAnchoredPos = true;

    public void UpdateElementInScreenBounds()
    {
        if (m_resetAnchoredPos) m_targetTransform.AnchoredPosition = m_targetTransform.AnchoredPosition with { X = 0 };
        var (left, right) = (m_leftPoint.Node.Position.X, m_rightPoint.Node.Position.X - UiScreen.ReferenceSize.X);
        var shift = left < 0 ? -left : Math.Min(-right, 0);
        if (shift != 0) m_targetTransform.Node.Position += new System.Numerics.Vector3(shift, 0, 0);
    }
}
