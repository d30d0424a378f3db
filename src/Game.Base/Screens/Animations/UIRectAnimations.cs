using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens.Animations;

// All of these come from where they go when they hide.

public class UIAnchoredPositionAnimation(TweenAnchorMoveParameters show, TweenAnchorMoveParameters hide) : UIRectAnimation
{
    protected override void SetShown(UiRect target) => target.AnchoredPosition = show.TargetPosition;
    protected override void SetHidden(UiRect target) => target.AnchoredPosition = hide.TargetPosition;

    protected override Tween BeginShow(UiRect target)
    {
        SetHidden(target);
        return target.DOAnchorPos(show);
    }

    protected override Tween BeginHide(UiRect target) => target.DOAnchorPos(hide);
}

public sealed class UIAnchorsAnimation(TweenAnchorParameters show, TweenAnchorParameters hide) : UIRectAnimation
{
    protected override void SetShown(UiRect target) => (target.AnchorMin, target.AnchorMax) = (show.AnchorMin, show.AnchorMax);
    protected override void SetHidden(UiRect target) => (target.AnchorMin, target.AnchorMax) = (hide.AnchorMin, hide.AnchorMax);

    protected override Tween BeginShow(UiRect target)
    {
        SetHidden(target);
        return target.DOAnchor(show);
    }

    protected override Tween BeginHide(UiRect target) => target.DOAnchor(hide);
}

public sealed class UIPivotAnimation(TweenPivotParameters show, TweenPivotParameters hide) : UIRectAnimation
{
    protected override void SetShown(UiRect target) => target.Pivot = show.TargetPivot;
    protected override void SetHidden(UiRect target) => target.Pivot = hide.TargetPivot;

    protected override Tween BeginShow(UiRect target)
    {
        SetHidden(target);
        return target.DOPivot(show);
    }

    protected override Tween BeginHide(UiRect target) => target.DOPivot(hide);
}

public sealed class UIScaleAnimation(TweenScaleParameters show, TweenScaleParameters hide) : UIScaledAnimation
{
    protected override Tween BeginShow(Node target)
    {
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
        var left = animations.Count;
        if (left == 0) onCompleted?.Invoke();
        foreach (var animation in animations)
            play(animation, node, isInstant, () =>
            {
                if (--left == 0) onCompleted?.Invoke();
            });
    }
}
