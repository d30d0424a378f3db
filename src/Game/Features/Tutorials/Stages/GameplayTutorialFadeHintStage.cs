/*
 * Opens two holes in the darkness, over the hint button and over its counter, and sets the hand on
 * the button. With m_isShow false the same stage undoes this by closing the group and withdrawing
 * the hand. Wire has to come before Begin, which uses the hand without asking whether there is
 * one.
 */
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lights the hints and points at them. On a screen without any the lesson ends, and may come again.</summary>
public sealed class GameplayTutorialFadeHintStage : OverlayTutorialStage
{
    const string FadeName = "hint_fade";

    [Wired] internal TutorialHandController m_handController = null!;
    internal Sprite? m_fadeSprite = Resources.Load<Sprite>("dot"), m_counterSprite = Resources.Load<Sprite>("dot");

    internal override void Wire(TutorialWidgets widgets)
    {
        base.Wire(widgets);
        // A hand that was set beforehand is kept; the shared one only fills the gap.
        m_handController ??= widgets.Hand;
    }

    protected override void Begin()
    {
        if (!m_isShow)
        {
            m_fadeWidget.Close(FadeName);
            m_handController.Withdraw();
        }
        else if (Scene.FindFirst<HintController>() is { } hints)
        {
            // Both holes go under one name, so that a single Close takes them away together. A
            // button of 100 by 40 gets a hole of 135 by 54.
            m_fadeWidget.AddHole(FadeName, hints.ButtonRect, hints.ButtonRect.Size * 1.35f, m_fadeSprite);
            m_fadeWidget.AddHole(FadeName, hints.CounterRoot, hints.CounterRoot.Size * 1.35f, m_counterSprite);
            m_fadeWidget.Show();
            m_handController.PointAt(hints.ButtonRect.Node, shift: TutorialHandController.BelowLetter);
        }
        else
        {
            ForceExitTutorial();
            // Leaves before Complete, so a lesson that was broken off does not also report this
            // step as done.
            return;
        }
        Complete();
    }
}
