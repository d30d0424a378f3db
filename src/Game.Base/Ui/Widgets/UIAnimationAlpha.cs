using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Fades in and out, by the first canvas group on the node or below it.</summary>
public sealed class UIAnimationAlpha(float duration = 0.5f) : UIAnimation
{
    public override void Show(Node node, bool showInstant, Action? onCompleted) => Fade(node, 0, 1, showInstant, onCompleted);

    public override void Hide(Node node, bool hideInstant, Action? onCompleted) => Fade(node, 1, 0, hideInstant, onCompleted);

    void Fade(Node node, float from, float to, bool isInstant, Action? onCompleted)
    {
        if (node.FindBelow<CanvasGroup>(inactive: true) is not { } group)
        {
            onCompleted?.Invoke();
            return;
        }
        Tweens.Kill(group);
        group.Alpha = isInstant ? to : from;
        if (isInstant) onCompleted?.Invoke();
        else group.FadeTo(to, duration).OnComplete(() => onCompleted?.Invoke());
    }
}
