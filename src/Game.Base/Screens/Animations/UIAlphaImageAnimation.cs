/*
 * Fades a named graphic through the alpha of its own colour, so no canvas group is needed;
 * UITargetAnimation sets or plays it.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Screens.Animations;

/// <summary>Fades a picture and nothing on it.</summary>
public sealed class UIAlphaImageAnimation(TweenFadeParameters show, TweenFadeParameters hide) : UITargetAnimation<Graphic>
{
    public string TargetImageName { get; init; } = "Background";

    protected override Graphic? FindTarget(Node node) => node.FindName(TargetImageName)?.GetComponent<Graphic>();
    protected override void SetShown(Graphic target) => target.Color = target.Color.WithAlpha(1);
    protected override void SetHidden(Graphic target) => target.Color = target.Color.WithAlpha(0);

    protected override Tween BeginShow(Graphic target)
    {
        // Must come before DOFade, which is given no reset: the fade in would otherwise start from
        // the present alpha.
        SetHidden(target);
        return target.DOFade(show);
    }

    protected override Tween BeginHide(Graphic target) => target.DOFade(hide);
}
