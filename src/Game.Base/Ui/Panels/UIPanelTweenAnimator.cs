/*
 * Plays an animation on one node and records in m_state how far it has got. UIPanel starts it
 * through PlayShow or PlayHide, then polls IsShow or IsHide until its animators have arrived.
 */
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Ui.Panels;

/// <summary>Moves a part of a panel by an animation that panels share, instead of by an animator of its own.</summary>
public sealed class UIPanelTweenAnimator(Node node, UIAnimation animation, UIPanelAnimator.Config? show = null, UIPanelAnimator.Config? hide = null)
    : UIPanelAnimator(null, show, hide)
{
    PanelState m_state;

    public override void PlayShow(bool isInstant)
    {
        m_state = PanelState.Showing;
        animation.Show(node, isInstant || ShowConfig.UseInstance, () => Reach(PanelState.Show, from: PanelState.Showing));
    }

    public override void PlayHide(bool isInstant)
    {
        m_state = PanelState.Hiding;
        animation.Hide(node, isInstant || HideConfig.UseInstance, () => Reach(PanelState.Hide, from: PanelState.Hiding));
    }

    /// <summary>
    /// A destroyed node counts as arrived, or the panel would wait for it without end.
    /// </summary>
    public override bool IsShow() => m_state == PanelState.Show || node.IsDestroyed;

    public override bool IsHide() => m_state == PanelState.Hide || node.IsDestroyed;

    void Reach(PanelState state, PanelState from)
    {
        // If a hide begins during a show, m_state is Hiding, so a late end of the show changes
        // nothing.
        if (m_state == from) m_state = state;
    }
}
