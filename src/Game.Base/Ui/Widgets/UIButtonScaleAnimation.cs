/*
 * Sets a node to StartScale, tweens its scale from there and calls back at the end.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Widgets;

public sealed class UIButtonScaleAnimation(TweenScaleParameters parameters, string root = "popup_scale_root") : UIButtonAnimation
{
    public Vector3 StartScale { get; init; } = Vector3.One;
    public bool ResetsBeforePlay { get; init; }

    public override void PlayAnimation(Node target, Action? onCompleted = null)
    {
        // A root of length 0 scales the button itself.
        if ((root.Length == 0 ? target : target.FindName(root)) is not { } node) return;
        node.LocalScale = StartScale;
        // The sequence is tied to the button, not to the scaled node, so UIButtonAnimator.Finish
        // can end it by the button.
        Play(target, node.DOScale(parameters, reset: ResetsBeforePlay), onCompleted);
    }
}
