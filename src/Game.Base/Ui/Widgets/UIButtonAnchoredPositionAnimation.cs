/*
 * Puts a named node below the button at StartPosition and tweens its anchored position from there,
 * but returns without calling back when the node or its rect is missing.
 */
using System.Numerics;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Widgets;

public sealed class UIButtonAnchoredPositionAnimation(TweenAnchorMoveParameters parameters, string root = "anim_root") : UIButtonAnimation
{
    public Vector2 StartPosition { get; init; }

    public override void PlayAnimation(Node target, Action? onCompleted = null)
    {
        if (target.FindName(root)?.Rect is not { } rect) return;
        rect.AnchoredPosition = StartPosition;
        Play(target, rect.DOAnchorPos(parameters), onCompleted);
    }
}
