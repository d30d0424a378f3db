/*
 * Plays a short highlight around the mistakes counter and then switches its own node off.
 * PlayShowAnimation starts several sequences side by side: the plates swell and settle, a ring
 * spreads and fades, and a second ring lingers as a frame. All are tied to this view, so one Kill
 * ends them together. Create builds the inactive node with both rings and takes the plate to be
 * scaled.
 */
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Play;

/// <summary>Draws the eye to the counter of mistakes, and goes.</summary>
public sealed class MasterMindCounterBackView : UiComponent
{
    internal List<UiRect> m_scaleRoots = [];
    [Wired] internal Graphic m_waveGraphic = null!, m_frameGraphic = null!;
    internal TweenScaleParameters m_waveScaleUp = new TweenScaleParameters { DefaultScale = new(1), Scale = new(1.25f, 1.5f, 1) }.Lasting(0.7f, TweenEase.OutQuad);
    internal TweenFadeParameters m_waveFade = new TweenFadeParameters { DefaultAlpha = 0.6f }.Lasting(0.7f, TweenEase.InQuad);
    internal TweenScaleParameters m_rootScaleUp = new TweenScaleParameters { DefaultScale = new(1), Scale = new(1.12f) }.Lasting(0.2f, TweenEase.OutQuad);
    internal TweenScaleParameters m_rootScaleDown = new TweenScaleParameters { Scale = new(1) }.Lasting(0.3f, TweenEase.OutBack);
    /// <summary>
    /// With its delay this ends at 1.7 seconds, after the wave (0.7) and the plates (0.5). It has
    /// to stay the longest, because its end hides the node.
    /// </summary>
    internal TweenFadeParameters m_frameFade = new TweenFadeParameters { DefaultAlpha = 0.45f }.Lasting(0.5f, TweenEase.InQuad, delay: 1.2f);

    public void PlayShowAnimation()
    {
        // A run still under way would otherwise hide the node in the middle of the new one.
        Tweens.Kill(this);
        Node.ActiveSelf = true;
        // The marks came later, and stay in front.
        Node.MoveFirst();
        foreach (var root in m_scaleRoots)
            new Sequence(this).Append(root.Node.DOScale(m_rootScaleUp, reset: true)).Append(root.Node.DOScale(m_rootScaleDown));
        new Sequence(this).Append(m_waveGraphic.Node.DOScale(m_waveScaleUp, reset: true)).Join(m_waveGraphic.DOFade(m_waveFade, reset: true));
        // Deactivating the node here leaves it ready for the next call, which activates it again.
        new Sequence(this).Append(m_frameGraphic.DOFade(m_frameFade, reset: true)).OnComplete(() => Node.ActiveSelf = false);
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    /// <summary>Over a plate, around its edge.</summary>
    internal static Node Create(UiRect plate, out MasterMindCounterBackView view)
    {
        view = new() { m_scaleRoots = [plate], m_waveGraphic = Ring(), m_frameGraphic = Ring() };
        // The tag keeps a layout group around it from giving the highlight a place of its own, so
        // that it can fill its parent.
        return new Node("MasterMind", active: false, tag: Ui.Layouts.ManualLayoutItem.IgnoreLayoutTag, rect: UiRect.Fill())
        {
            view,
            new Node("Wave", rect: UiRect.Fill(-5, -5, -5, -5)) { view.m_waveGraphic },
            new Node("Frame", rect: UiRect.Fill(-5, -5, -5, -5)) { view.m_frameGraphic },
        };

        static Shape Ring() => new() { Color = Kit.Gold.WithAlpha(0.25f), Corners = Kit.CardCorner + 5, RaycastTarget = false };
    }
}
