using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>
/// A movement that buttons share. It moves a node below the button that it knows by name, or without a name the button itself. Where there is no such
/// node it does nothing, and calls nobody back.
/// </summary>
public abstract class UIButtonAnimation
{
    public abstract void PlayAnimation(Node target, Action? onCompleted = null);

    private protected static void Play(Node target, Tween tween, Action? onCompleted)
    {
        var sequence = new Sequence(target).Append(tween);
        if (onCompleted is not null) sequence.OnComplete(onCompleted);
    }
}

public sealed class UIButtonFadeAnimation(TweenFadeParameters parameters, string root = "anim_root") : UIButtonAnimation
{
    public bool ResetsBeforePlay { get; init; }

    public override void PlayAnimation(Node target, Action? onCompleted = null)
    {
        if (target.FindName(root)?.GetComponent<CanvasGroup>() is not { } group) return;
        Play(target, group.DOFade(parameters, reset: ResetsBeforePlay), onCompleted);
    }
}

/// <summary>Several at once. Each calls back for itself.</summary>
public sealed class UIButtonComplexAnimation(params UIButtonAnimation[] animations) : UIButtonAnimation
{
    public override void PlayAnimation(Node target, Action? onCompleted = null)
    {
        foreach (var animation in animations) animation.PlayAnimation(target, onCompleted);
    }
}
