/*
 * Nests two rects, so that the controller can slide MoveRoot while the counter moves on its own
 * inside Place, which is inset 40 from the right and 27 from the top.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Play.Counters;

/// <summary>The place of the counter on a level's screen.</summary>
sealed class FieldCounterControllerTemplate : Template<FieldCounterController>
{
    const float Side = 40, Top = 27;

    protected override Node Build(FieldCounterController controller) => Of(controller);

    internal static Node Of(FieldCounterController controller) => new("Counter", rect: UiRect.Fill())
    {
        controller,
        new Node("MoveRoot", rect: controller.m_moveRoot = UiRect.Fill())
        {
            new Node("Place", rect: controller.m_counterContainer = UiRect.Fill(right: Side, top: Top)),
        },
    };
}
