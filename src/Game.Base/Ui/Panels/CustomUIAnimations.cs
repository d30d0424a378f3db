using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Panels;

// Ways to come and go that move one part of a panel each, and can be put together.

/// <summary>Fades a group.</summary>
public sealed class CustomUIAlphaAnimation(CanvasGroup canvasGroup, TweenFadeParameters showParameters, TweenFadeParameters hideParameters) : UIAnimation
{
    public override void Show(Node node, bool showInstant, Action? onCompleted)
    {
        Tweens.Kill(this);
        canvasGroup.DOFade(showParameters, reset: true).Play(this, showInstant, onCompleted);
    }

    public override void Hide(Node node, bool hideInstant, Action? onCompleted)
    {
        Tweens.Kill(this);
        canvasGroup.DOFade(hideParameters).Play(this, hideInstant, onCompleted);
    }
}

/// <summary>Slides a rectangle in from where it is slid out to.</summary>
public sealed class CustomUIAnchoredPositionAnimation(UiRect moveRoot, TweenAnchorMoveParameters showParameters, TweenAnchorMoveParameters hideParameters) : UIAnimation
{
    public override void Show(Node node, bool showInstant, Action? onCompleted)
    {
        Tweens.Kill(this);
        moveRoot.AnchoredPosition = hideParameters.TargetPosition;
        moveRoot.DOAnchorPos(showParameters).Play(this, showInstant, onCompleted);
    }

    public override void Hide(Node node, bool hideInstant, Action? onCompleted)
    {
        Tweens.Kill(this);
        moveRoot.DOAnchorPos(hideParameters).Play(this, hideInstant, onCompleted);
    }
}

/// <summary>Plays several at once, and is over with the last of them.</summary>
public sealed class CustomUIPanelCombinedAnimation(UIAnimation[] showAnimations, UIAnimation[] hideAnimations) : UIAnimation
{
    public CustomUIPanelCombinedAnimation(params UIAnimation[] animations) : this(animations, animations) { }

    public override void Show(Node node, bool showInstant, Action? onCompleted) => PlayAll(showAnimations, (animation, end) => animation.Show(node, showInstant, end), onCompleted);
    public override void Hide(Node node, bool hideInstant, Action? onCompleted) => PlayAll(hideAnimations, (animation, end) => animation.Hide(node, hideInstant, end), onCompleted);

    static void PlayAll(UIAnimation[] animations, Action<UIAnimation, Action> play, Action? onCompleted)
    {
        var playing = animations.Length + 1;
        foreach (var animation in animations) play(animation, End);
        End();

        void End()
        {
            if (--playing == 0) onCompleted?.Invoke();
        }
    }
}

file static class Playing
{
    public static void Play(this Tween tween, UIAnimation id, bool isInstant, Action? onCompleted)
    {
        tween.SetId(id).OnComplete(() => onCompleted?.Invoke());
        if (isInstant) tween.Complete();
    }
}
