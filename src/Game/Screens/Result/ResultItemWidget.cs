/*
 * Slides a result's header image to its down position, in 0.3 seconds by default, and then tells
 * the caller.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>A heading that slides away when its result does.</summary>
public sealed class ResultItemWidget : UiComponent
{
    [Wired] internal UiRect m_headerImage = null!;
    internal float m_downHeaderPosition, m_downHeaderDuration = 0.3f;
    internal TweenEase m_moveHeaderIn = TweenEase.InQuad;

    public void HideWidget(Action? onCompleted = null)
    {
        // The id set on the move below lets this find it, so a second call starts no rival slide.
        Tweens.Kill(this);
        var move = m_headerImage.MoveYTo(m_downHeaderPosition, m_downHeaderDuration).SetEase(m_moveHeaderIn).SetId(this);
        if (onCompleted is not null) move.OnComplete(onCompleted);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);
}
