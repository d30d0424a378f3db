/*
 * Animates position, anchors, pivot or scale of a named part, and combines several animations into
 * one. The rectangle classes only supply Set and Move to UIRectAnimation, which orders them. The
 * scale classes supply tweens to UIScaledAnimation, whose instant end values are one and zero.
 * UIPanelComplexAnimation finds no target itself: it hands the same node to each child and counts
 * their callbacks.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens.Animations;

// All of these come from where they go when they hide.

public class UIAnchoredPositionAnimation(TweenAnchorMoveParameters show, TweenAnchorMoveParameters hide) : UIRectAnimation<TweenAnchorMoveParameters>(show, hide)
{
    protected override void Set(UiRect target, TweenAnchorMoveParameters way) => target.AnchoredPosition = way.TargetPosition;
    protected override Tween Move(UiRect target, TweenAnchorMoveParameters way) => target.DOAnchorPos(way);
}

public sealed class UIAnchorsAnimation(TweenAnchorParameters show, TweenAnchorParameters hide) : UIRectAnimation<TweenAnchorParameters>(show, hide)
{
    protected override void Set(UiRect target, TweenAnchorParameters way) => (target.AnchorMin, target.AnchorMax) = (way.AnchorMin, way.AnchorMax);
    protected override Tween Move(UiRect target, TweenAnchorParameters way) => target.DOAnchor(way);
}

public sealed class UIPivotAnimation(TweenPivotParameters show, TweenPivotParameters hide) : UIRectAnimation<TweenPivotParameters>(show, hide)
{
    protected override void Set(UiRect target, TweenPivotParameters way) => target.Pivot = way.TargetPivot;
    protected override Tween Move(UiRect target, TweenPivotParameters way) => target.DOPivot(way);
}

public sealed class UIScaleAnimation(TweenScaleParameters show, TweenScaleParameters hide) : UIScaledAnimation
{
    protected override Tween BeginShow(Node target)
    {
        // The hide scale is also the start of the show; an instant hide ignores it and sets zero.
        target.LocalScale = hide.Scale;
        return target.DOScale(show);
    }

    protected override Tween BeginHide(Node target) => target.DOScale(hide);
}

/// <summary>Swells beyond its size and settles.</summary>
public sealed class UIScaleBounceAnimation(TweenScaleParameters showIn, TweenScaleParameters showOut, TweenScaleParameters hide) : UIScaledAnimation
{
    protected override Tween BeginShow(Node target)
    {
        target.LocalScale = hide.Scale;
        // The steps run one after the other, so the target rests at the scale of showOut, and
        // showIn is only the peak on the way.
        return new Sequence().Append(target.DOScale(showIn)).Append(target.DOScale(showOut));
    }

    protected override Tween BeginHide(Node target) => target.DOScale(hide);
}

/// <summary>Several together. It is done when the slowest is.</summary>
public class UIPanelComplexAnimation(IReadOnlyCollection<UIAnimation> showAnimations, IReadOnlyCollection<UIAnimation> hideAnimations) : UIAnimation
{
    public override void Show(Node node, bool showInstant, Action? onCompleted) =>
        Play(showAnimations, onCompleted, static (animation, node, isInstant, onDone) => animation.Show(node, isInstant, onDone), node, showInstant);

    public override void Hide(Node node, bool hideInstant, Action? onCompleted) =>
        Play(hideAnimations, onCompleted, static (animation, node, isInstant, onDone) => animation.Hide(node, isInstant, onDone), node, hideInstant);

    static void Play(IReadOnlyCollection<UIAnimation> animations, Action? onCompleted, Action<UIAnimation, Node, bool, Action> play, Node node, bool isInstant)
    {
        // Takes the full count before any child starts, because an instant child, or one without a
        // target, calls back inside the loop. With two children, an instant first one leaves 1,
        // and the second brings it to 0.
        var left = animations.Count;
        // No child would ever call back for an empty collection, so completion is reported here.
        if (left == 0) onCompleted?.Invoke();
        foreach (var animation in animations)
            play(animation, node, isInstant, () =>
            {
                // Relies on one callback from each child: a child that never calls back keeps the
                // count above 0, and onCompleted does not run.
                if (--left == 0) onCompleted?.Invoke();
            });
    }
}
