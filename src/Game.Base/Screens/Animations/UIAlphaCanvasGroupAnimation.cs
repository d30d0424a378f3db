/*
 * Fades one named canvas group, with UITargetAnimation choosing between the fixed end values and
 * the tweens. The id stays the base's pair of animation and target, so only this instance's
 * earlier movement of the group is ended.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Screens.Animations;

/// <summary>Fades a canvas group of a name, beside whatever else moves it.</summary>
public sealed class UIAlphaCanvasGroupAnimation(TweenFadeParameters show, TweenFadeParameters hide) : UITargetAnimation<CanvasGroup>
{
    public string TargetCanvasGroupName { get; init; } = "canvas_group_anim";
    /// <summary>Begins at the default of the parameters.</summary>
    public bool ResetsShow { get; init; }
    public bool ResetsHide { get; init; }

    protected override CanvasGroup? FindTarget(Node node) => node.FindName(TargetCanvasGroupName)?.GetComponent<CanvasGroup>();
    protected override void SetShown(CanvasGroup target) => target.Alpha = 1;
    protected override void SetHidden(CanvasGroup target) => target.Alpha = 0;

    protected override Tween BeginShow(CanvasGroup target)
    {
        // A show starts from 0 even if it interrupts a hide halfway, unless ResetsShow makes it
        // start from the parameters' default.
        target.Alpha = 0;
        return target.DOFade(show, reset: ResetsShow);
    }

    protected override Tween BeginHide(CanvasGroup target) => target.DOFade(hide, reset: ResetsHide);
}
