/*
 * Shows a badge with a buoy and plays a pulse on it when it is activated or spent. Create builds
 * the nodes, hidden at alpha 0, and hands out the widget that drives them. SetActive puts the
 * badge at rest, shown or hidden; both Play methods go through Pulse, which first shows it. The
 * tweens are tied to the widget, so a single Kill stops whatever still runs.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Rewards;

/// <summary>A lifebuoy on the counter of mistakes: its next revive costs nothing.</summary>
public sealed class FreeReviveBoosterCounterWidget : UiComponent
{
    [Wired] internal CanvasGroup m_canvasGroup = null!;
    [Wired] internal Graphic m_wave = null!;
    [Wired] internal Image m_icon = null!;

    public void SetActive(bool isActive)
    {
        // A tween still running would go on writing over the values set below.
        Tweens.Kill(this);
        (m_canvasGroup.Alpha, Node.LocalScale) = (isActive ? 1 : 0, Vector3.One);
        m_wave.Color = Kit.Coral.WithAlpha(0);
        // Most levels never need the boosters' pictures.
        if (isActive) m_icon.Sprite = Resources.Load<Sprite>("booster-buoy");
    }

    public void PlayActivationAnimation() => Pulse();

    /// <summary>It is spent.</summary>
    public void PlayReviveAnimation() => Pulse().Append(m_canvasGroup.FadeTo(0, 0.3f));

    /// <summary>For the lower left corner of the counter's plate.</summary>
    internal static Node Create(out FreeReviveBoosterCounterWidget widget)
    {
        widget = new() { m_canvasGroup = new CanvasGroup { Alpha = 0 }, m_wave = new Shape { Corners = Corners.Round, RaycastTarget = false } };
        return new("Free revive", tag: ManualLayoutItem.IgnoreLayoutTag, rect: UiRect.Box(68, 68, 10, 8, Anchor.BottomLeft, Anchor.Center))
        {
            widget,
            widget.m_canvasGroup,
            new Node("Wave", rect: UiRect.Fill()) { widget.m_wave },
            new Node("Buoy", rect: UiRect.Fill()) { (widget.m_icon = new Image { PreservesAspect = true, RaycastTarget = false }) },
        };
    }

    protected override void OnDestroyed() => Tweens.Kill(this);

    Sequence Pulse()
    {
        // Must come before the new sequence, as it kills the widget's tweens; it also clears the
        // wave, which is coloured only after it.
        SetActive(true);
        (m_wave.Color, m_wave.Node.LocalScale) = (Kit.Coral.WithAlpha(0.5f), Vector3.One);
        // Punch and wave share the same 0.45 s, so the fade that PlayReviveAnimation appends ends
        // at 0.75 s.
        return new Sequence(this)
            .Append(Node.PunchScale(new(0.5f), 0.45f, vibrato: 3))
            .Join(m_wave.Node.ScaleTo(2.6f, 0.45f).SetEase(TweenEase.OutQuad)).Join(m_wave.FadeTo(0, 0.45f));
    }
}
