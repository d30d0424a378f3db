/*
 * Builds the hand from nested nodes, so that its movements do not disturb each other: the
 * controller moves the root, "Turned" carries the hand's transform and alpha, and "Tapping" is
 * scaled by the animator. The icons have their pivot at the fingertip, which therefore stays in
 * place while the hand shrinks and grows.
 */
using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A hand whose fingertip lies on the node's own place, and taps there again and again.</summary>
sealed class TutorialHandTemplate : Template<TutorialHandController>
{
    /// <summary>
    /// The icon behind is 16 larger and moved by 8, which leaves a rim of about even width although
    /// both hang on the fingertip.
    /// </summary>
    const float Size = 150;

    /// <summary>
    /// One round takes 0.35 + 0.45 + 0.35 = 1.15 seconds, and two take the 2.3 of
    /// TutorialHandController.TwoTaps, so change them together.
    /// </summary>
    static readonly StateGraph s_tapping = new StateGraph().Add("tap", new Clip("tap", static (node, clip) => clip
        .Append(node.ScaleTo(0.86f, 0.35f).SetEase(TweenEase.InOutQuad))
        .Append(node.ScaleTo(1, 0.45f).SetEase(TweenEase.InOutQuad))
        .AppendPause(0.35f), isLooping: true));

    protected override Node Build(TutorialHandController controller)
    {
        var hand = new TutorialHandWidget();
        // The controller looks for its finger type with First, which throws if this list lacks it.
        controller.m_tutorialHandDataList = [new(ETutorialFingerType.Flat, hand)];
        var root = new Node("Hand", rect: UiRect.Box(0, 0))
        {
            controller,
            new MayCover("It taps on what it points at, and goes for a while."),
            new Node("Flat", rect: UiRect.Box(0, 0))
            {
                hand,
                (hand.m_handTransform = new("Turned", active: false, rect: UiRect.Box(0, 0))
                {
                    (hand.m_canvasGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = false }),
                    new Node("Tapping", rect: UiRect.Box(0, 0))
                    {
                        new Animator(s_tapping),
                        Kit.Icon("hand", UiRect.Box(Size + 16, Size + 16, 0, 8, pivot: s_fingertip), Kit.CardColor),
                        Kit.Icon("hand", UiRect.Box(Size, Size, pivot: s_fingertip), Kit.Ink),
                    },
                }),
            },
        };
        controller.m_targetTransform = hand.m_targetTransform = root;
        return root;
    }

    /// <summary>
    /// Fractions of the icon's size: at 150, the tip lies 67.5 across and 139.5 up.
    /// </summary>
    static readonly Vector2 s_fingertip = new(0.45f, 0.93f);
}
