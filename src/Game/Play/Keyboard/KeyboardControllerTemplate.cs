/*
 * Builds the node tree of the level keyboard and hands the controller its parts. The outer node is
 * a row of zero height at the bottom and carries the controller and its PhysicalKeyboard. MoveRoot
 * fills that row and holds the visible parts, with an empty Keys node drawn last.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Play.Keyboard;

/// <summary>The keyboard of a level's screen. It waits below the screen until it is shown.</summary>
sealed class KeyboardControllerTemplate : Template<BaseKeyboardController>
{
    protected override Node Build(BaseKeyboardController controller) => Of(controller);

    internal static Node Of(BaseKeyboardController controller)
    {
        controller.m_backgroundImage = new Shape();
        controller.m_keyboardParent = new("Keys", rect: UiRect.Fill());
        var move = new Node("MoveRoot", rect: controller.m_moveRoot = UiRect.Fill())
        {
            (controller.m_canvasGroup = new CanvasGroup()),
            controller.m_backgroundImage,
            WindowGround.Foot,
            controller.m_keyboardParent,
        };
        // Both fields share one rectangle, so a movement of either moves the same node.
        controller.m_completeLevelMovementRoot = controller.m_moveRoot;
        return new("Keyboard", rect: controller.m_targetTransform = UiRect.Row(0, anchor: 0)) { controller, new PhysicalKeyboard(controller), move };
    }
}
