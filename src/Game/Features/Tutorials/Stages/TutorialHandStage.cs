/*
 * Puts the hand on a target or withdraws it, and completes at once without waiting for the hand's
 * animation. Only showing needs a target; withdrawing works with or without one.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Points at a target, or stops pointing.</summary>
public sealed class TutorialHandStage : TargetTutorialStage
{
    internal bool m_isShow = true;
    [Wired] internal TutorialHandController m_handWidget = null!;
    /// <summary>
    /// Added to the middle of the target's rectangle.
    /// </summary>
    internal Vector3 m_offset;

    protected override bool NeedsTarget => m_isShow;

    /// <summary>
    /// A hand that was set beforehand is kept.
    /// </summary>
    internal override void Wire(TutorialWidgets widgets) => m_handWidget ??= widgets.Hand;

    protected override void Begin(Node target)
    {
        if (m_isShow) m_handWidget.PointAt(target, shift: m_offset);
        else m_handWidget.Withdraw();
        Complete();
    }

    protected override void BeginWithoutTarget()
    {
        m_handWidget.Withdraw();
        Complete();
    }
}
