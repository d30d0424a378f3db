/*
 * Gives the target a canvas with its own sorting order, and a raycaster so that it can still be
 * pressed there. With m_isShow false both are destroyed.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lifts a target above the darkness, or puts it back.</summary>
public sealed class SelectElementTutorialStage : TargetTutorialStage
{
    internal bool m_isShow = true;
    internal int m_sortOrder = 100;

    protected override bool NeedsTarget => m_isShow;

    protected override void Begin(Node target)
    {
        if (m_isShow)
        {
            // A canvas that is there already is reused and only its sorting changed, so repeating
            // the step adds no second one.
            if (target.GetComponent<Canvas>() is not { } canvas) target.Add(canvas = new Canvas());
            (canvas.OverridesSorting, canvas.SortingOrder) = (true, m_sortOrder);
            if (target.GetComponent<CanvasRaycaster>() is null) target.Add(new CanvasRaycaster());
        }
        else
        {
            // Taken away in the reverse order of adding; what is absent is skipped.
            target.GetComponent<CanvasRaycaster>()?.Destroy();
            target.GetComponent<Canvas>()?.Destroy();
        }
        Complete();
    }
}
