/*
 * Switches a canvas group or a rectangle between two looks at once, without a tween, when the base
 * calls Apply.
 */
using System.Numerics;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens.Activities;

/// <summary>Fades a group, which only takes touches while it is active.</summary>
public sealed class CanvasGroupActivitySource : TargetActivity<CanvasGroup>
{
    /// <summary>
    /// Only the alpha can be chosen: with an inactive look of 0.5 the group stays half visible, but
    /// both input flags still go false.
    /// </summary>
    internal Looks<float> m_alphas = new(1, 0);

    protected override void Apply(bool isActive) =>
        (m_targetSource.Alpha, m_targetSource.IsInteractable, m_targetSource.BlocksRaycasts) = (m_alphas[isActive], isActive, isActive);
}

public sealed class RectActivity : TargetActivity<UiRect>
{
    internal Looks<Vector2>? m_sizeDeltas, m_anchoredPositions;

    protected override void Apply(bool isActive)
    {
        if (m_sizeDeltas is not null) m_targetSource.SizeDelta = m_sizeDeltas[isActive];
        if (m_anchoredPositions is not null) m_targetSource.AnchoredPosition = m_anchoredPositions[isActive];
    }
}
