/*
 * Fades a node's canvas group, a separately named canvas group, or the colour of a single graphic.
 * UITargetAnimation drives all three: it finds the target, ends what runs under the target's id,
 * then either sets the end value or plays the tween that BeginShow or BeginHide returns. The
 * classes differ in that id: the first uses the group itself, the other two keep the base's pair
 * of animation and target.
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
    /// With the bare group as id, a second instance on the same group ends the first one's fade
    /// instead of running against it.
    /// </summary>
    private protected sealed override object GetId(CanvasGroup target) => target;
}

/// <summary>Fades a canvas group of a name, beside whatever else moves it.</summary>
public sealed class UIAlphaCanvasGroupAnimation(TweenFadeParameters show, TweenFadeParameters hide) : UITargetAnimation<CanvasGroup>
{
    public string TargetCanvasGroupName { get; init; } = "canvas_group_anim";
    /// <summary>Begins at the default of the parameters.</summary>
    public bool ResetsShow { get; init; }
    public bool ResetsHide { get; init; }

    protected override CanvasGroup? FindTarget(Node node) => node.FindName(TargetCanvasGroupName)?.GetComponent<CanvasGroup>();
    /// <summary>
    /// Instant changes use a fixed 1 and 0; the parameters count only for the tweens.
    /// </summary>
    protected override void SetShown(CanvasGroup target) => target.Alpha = 1;
    protected override void SetHidden(CanvasGroup target) => target.Alpha = 0;

    protected override Tween BeginShow(CanvasGroup target)
    {
        // Gives the fade its start when ResetsShow is false; otherwise the parameters' default
        // takes over.
        target.Alpha = 0;
        return target.DOFade(show, reset: ResetsShow);
    }

    protected override Tween BeginHide(CanvasGroup target) => target.DOFade(hide, reset: ResetsHide);
}

/// <summary>Fades a picture and nothing on it.</summary>
public sealed class UIAlphaImageAnimation(TweenFadeParameters show, TweenFadeParameters hide) : UITargetAnimation<Graphic>
{
    public string TargetImageName { get; init; } = "Background";

    protected override Graphic? FindTarget(Node node) => node.FindName(TargetImageName)?.GetComponent<Graphic>();
    protected override void SetShown(Graphic target) => target.Color = target.Color.WithAlpha(1);
    protected override void SetHidden(Graphic target) => target.Color = target.Color.WithAlpha(0);

    protected override Tween BeginShow(Graphic target)
    {
        // The tween has no reset here, so the graphic must be made transparent first, or one
        // already opaque would have nothing to fade.
        SetHidden(target);
        return target.DOFade(show);
    }

    protected override Tween BeginHide(Graphic target) => target.DOFade(hide);
}
