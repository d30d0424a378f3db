/*
 * Opens a hole over the target and shows the darkness around it, or closes the whole group of such
 * holes. Both ways end in Complete.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Darkens the screen but for a target.</summary>
public sealed class SelectAreaState : TargetTutorialStage
{
    internal bool m_isShow = true;
    [Wired] internal TutorialFadeWidget m_fadeWidget = null!;
    internal Vector2 sizeOffset = TutorialHoles.Margin;
    internal Sprite? m_maskSprite;

    /// <summary>
    /// Closing goes by the group's name, so it needs no target.
    /// </summary>
    protected override bool NeedsTarget => m_isShow;

    internal override void Wire(TutorialWidgets widgets) => m_fadeWidget ??= widgets.Fade;

    protected override void Begin(Node target)
    {
        if (!m_isShow)
        {
            BeginWithoutTarget();
            return;
        }
        // A target without a rect gets no hole, but the step still completes, so the lesson does
        // not stop here.
        if (target.Rect is { } rect)
        {
            // The offset is added to the whole size, not to each side: 100 by 50 with an offset of
            // 20 by 10 gives 120 by 60.
            m_fadeWidget.AddHole(TutorialHoles.Ui, rect, rect.Size + sizeOffset, m_maskSprite);
            m_fadeWidget.Show();
        }
        Complete();
    }

    protected override void BeginWithoutTarget()
    {
        m_fadeWidget.Close(TutorialHoles.Ui);
        Complete();
    }
}
