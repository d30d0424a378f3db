using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>The movements of a button; each may be missing.</summary>
public sealed class UIButtonAnimator
{
    /// <summary>For what comes and goes in the menu: it swells into its place.</summary>
    public static UIButtonAnimator Arriving { get; } = new()
    {
        Show = new UIButtonScaleAnimation(Kit.PopIn(), root: "") { StartScale = new(0.86f, 0.86f, 1) },
    };

    /// <summary>For a row at the foot of a screen: its signs rise into their places.</summary>
    public static UIButtonAnimator Rising { get; } = new()
    {
        Show = new UIButtonComplexAnimation(
            new UIButtonFadeAnimation(Kit.Fade(1), FaceName) { ResetsBeforePlay = true },
            new UIButtonAnchoredPositionAnimation(Kit.Slide(0, 0), FaceName) { StartPosition = new(0, -30) }),
    };

    /// <summary>What stands on a button.</summary>
    public const string FaceName = "Face";

    public UIButtonAnimation? Show { get; init; }
    public UIButtonAnimation? Hide { get; init; }
    public UIButtonAnimation? PressDown { get; init; }
    public UIButtonAnimation? PressUp { get; init; }
    public UIButtonAnimation? Idle { get; init; }

    /// <summary>Brings what moves to its end, and ends what begins because of that.</summary>
    public void Finish(Node button)
    {
        Tweens.Kill(button, complete: true);
        Tweens.Kill(button);
    }
}
