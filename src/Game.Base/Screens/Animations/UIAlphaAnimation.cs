/*
 * Supplies the target, end values and tweens of a canvas group fade, while UITargetAnimation
 * decides whether to set or play them.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Screens.Animations;

/// <summary>Fades the first canvas group, or that of a name. It also ends whatever else fades it.</summary>
public class UIAlphaAnimation(TweenFadeParameters show, TweenFadeParameters hide) : UITargetAnimation<CanvasGroup>
{
    public string? CanvasGroupName { get; init; }

    protected override CanvasGroup? FindTarget(Node node) =>
        CanvasGroupName is null ? node.FindBelow<CanvasGroup>() : node.FindName(CanvasGroupName)?.GetComponent<CanvasGroup>();

    protected override void SetShown(CanvasGroup target) => target.Alpha = show.Alpha;
    protected override void SetHidden(CanvasGroup target) => target.Alpha = 0;
    protected override Tween BeginShow(CanvasGroup target) => target.DOFade(show, reset: true);
    protected override Tween BeginHide(CanvasGroup target) => target.DOFade(hide);

    /// <summary>
    /// Replaces the base's pair of animation and target, so that two instances of this class fading
    /// one group share an id and end each other.
    /// </summary>
    private protected sealed override object GetId(CanvasGroup target) => target;
}
