/*
 * Wraps the click step of the base class with a hand, which comes before the base begins and goes
 * before it completes.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The same with a hand on the target.</summary>
public sealed class WaitButtonClickTutorialStage : BaseClickTutorialStage
{
    internal bool m_showTutorialHand = true;
    [Wired] internal TutorialHandController m_handWidget = null!;
    internal Vector3 m_offset;

    internal override void Wire(TutorialWidgets widgets) => m_handWidget ??= widgets.Hand;

    protected override void Begin(Node target)
    {
        if (m_showTutorialHand) m_handWidget.PointAt(target, shift: m_offset);
        base.Begin(target);
    }

    protected override void Complete()
    {
        // The same flag guards coming and going, so a step without a hand leaves alone one shown
        // earlier.
        if (m_showTutorialHand) m_handWidget.Withdraw();
        base.Complete();
    }
}
