using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens.Animations;

/// <summary>
/// Moves one thing below a panel or widget, which it finds by its name. It keeps nothing in mind: one of them serves any number of panels. Where
/// there is nothing of that name, there is nothing to wait for. A movement ends the one before it: what was closed on its way in stays closed.
/// </summary>
public abstract class UITargetAnimation<T> : UIAnimation where T : class
{
    public sealed override void Show(Node node, bool showInstant, Action? onCompleted) => Play(node, showInstant, onCompleted, SetShown, BeginShow);

    public sealed override void Hide(Node node, bool hideInstant, Action? onCompleted) => Play(node, hideInstant, onCompleted, SetHidden, BeginHide);

    protected abstract T? FindTarget(Node node);

    protected abstract void SetShown(T target);
    protected abstract void SetHidden(T target);

    /// <summary>Puts the target to where it comes from, and moves it in.</summary>
    protected abstract Tween BeginShow(T target);
    protected abstract Tween BeginHide(T target);

    /// <summary>Under which its movements of a target run, and are ended by the next.</summary>
    private protected virtual object GetId(T target) => (this, target);

    void Play(Node node, bool isInstant, Action? onCompleted, Action<T> set, Func<T, Tween> begin)
    {
        if (FindTarget(node) is not { } target)
        {
            onCompleted?.Invoke();
            return;
        }
        var id = GetId(target);
        Tweens.Kill(id);
        if (isInstant)
        {
            set(target);
            onCompleted?.Invoke();
            return;
        }
        var sequence = new Sequence(id).Append(begin(target));
        if (onCompleted is not null) sequence.OnComplete(onCompleted);
    }
}

/// <summary>Swells and shrinks something.</summary>
public abstract class UIScaledAnimation : UITargetAnimation<Node>
{
    public string ScaleRootName { get; init; } = "popup_scale_root";

    protected override Node? FindTarget(Node node) => node.FindName(ScaleRootName);
    protected override void SetShown(Node target) => target.LocalScale = System.Numerics.Vector3.One;
    protected override void SetHidden(Node target) => target.LocalScale = System.Numerics.Vector3.Zero;
}
