using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens.Animations;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Fades all of it in, and all of it out again.</summary>
public sealed class UIAnimationAlpha(float duration = 0.5f) : UIAlphaAnimation(Kit.Fade(1, duration), Kit.Fade(0, duration))
{
    protected override CanvasGroup? FindTarget(Node node) => node.FindBelow<CanvasGroup>(inactive: true);

    protected override Tween BeginHide(CanvasGroup target)
    {
        target.Alpha = 1;
        return base.BeginHide(target);
    }
}
