/*
 * Finds the rectangle to move and reduces a movement to two operations, Set and Move, each given
 * the show or the hide parameters. UITargetAnimation calls the four sealed overrides, so a
 * subclass only says which property changes.
 */
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens.Animations;

/// <summary>Moves a rectangle.</summary>
public abstract class UIRectAnimation : UITargetAnimation<UiRect>
{
    public string MoveRootName { get; init; } = "anim_move_root";

    protected override UiRect? FindTarget(Node node) => node.FindName(MoveRootName)?.Rect;
}

/// <summary>The same by one pair of parameters: it comes from where it goes when it hides.</summary>
public abstract class UIRectAnimation<TParameters>(TParameters show, TParameters hide) : UIRectAnimation
{
    protected abstract void Set(UiRect target, TParameters way);
    protected abstract Tween Move(UiRect target, TParameters way);

    protected sealed override void SetShown(UiRect target) => Set(target, show);
    protected sealed override void SetHidden(UiRect target) => Set(target, hide);
    protected sealed override Tween BeginHide(UiRect target) => Move(target, hide);

    protected sealed override Tween BeginShow(UiRect target)
    {
        // Sets the start at once, so a show never continues from where an interrupted hide stood;
        // a hide does start from the present place.
        Set(target, hide);
        return Move(target, show);
    }
}
