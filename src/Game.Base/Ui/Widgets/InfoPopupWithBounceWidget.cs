/*
 * Replays a bounce when Show is called on a bubble already up, and leaves the running countdown to
 * hide as it is.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui.Widgets;

/// <summary>Bounces when it is to be shown and is there already.</summary>
public sealed class InfoPopupWithBounceWidget : InfoPopupWidget
{
    [Wired] internal TweenBounceComponent m_bounceComponent = null!;

    public override void Show()
    {
        if (!IsShowing.CurrentValue)
        {
            base.Show();
            return;
        }
        Tweens.Kill(m_bounceComponent);
        m_bounceComponent.PlayIn();
    }

    protected override void InternalDeinitialization()
    {
        // The bounce is killed by its own component as id, so the base's kill of this widget's
        // tweens doesn't cover it.
        Tweens.Kill(m_bounceComponent);
        base.InternalDeinitialization();
    }

    protected override void PlayHideAnimation()
    {
        Tweens.Kill(m_bounceComponent);
        base.PlayHideAnimation();
    }
}
