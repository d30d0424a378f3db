using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Comes and goes by movements that are made anew each time. What begins ends the one before.</summary>
public class UITweenAnimation(Func<Node, Tween> show, Func<Node, Tween> hide) : UIAnimation
{
    public override void Show(Node node, bool showInstant, Action? onCompleted) => Play(node, show, showInstant, onCompleted);

    public override void Hide(Node node, bool hideInstant, Action? onCompleted) => Play(node, hide, hideInstant, onCompleted);

    void Play(Node node, Func<Node, Tween> make, bool isInstant, Action? onCompleted)
    {
        var id = (this, node);
        Tweens.Kill(id);
        var sequence = new Sequence(id).Append(make(node)).SetTarget(node);
        if (onCompleted is not null) sequence.OnComplete(onCompleted);
        if (isInstant) sequence.Complete();
    }
}
