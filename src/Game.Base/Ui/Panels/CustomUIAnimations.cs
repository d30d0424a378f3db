using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens.Animations;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Panels;

// For a panel with a movement of its own, whose template has the parts at hand and needs no names for them.

public sealed class CustomUIAlphaAnimation(CanvasGroup canvasGroup, TweenFadeParameters show, TweenFadeParameters hide) : UIAlphaAnimation(show, hide)
{
    protected override CanvasGroup FindTarget(Node node) => canvasGroup;
}

public sealed class CustomUIAnchoredPositionAnimation(UiRect moveRoot, TweenAnchorMoveParameters show, TweenAnchorMoveParameters hide)
    : UIAnchoredPositionAnimation(show, hide)
{
    protected override UiRect FindTarget(Node node) => moveRoot;
}

/// <summary>Several that come and go together.</summary>
public sealed class CustomUIPanelCombinedAnimation(params UIAnimation[] animations) : UIPanelComplexAnimation(animations, animations);
