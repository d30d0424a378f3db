/*
 * Shows a toggle's value as the place of a knob and the colour of its track, set at once or
 * tweened.
 */
using System.Numerics;
using Zarnock.Engine.Motion;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>A toggle whose knob slides from side to side.</summary>
public sealed class Switch : Toggle
{
    const float SlideTime = 0.16f;

    readonly Shape m_track, m_knob;

    internal Switch(Shape track, Shape knob)
    {
        (m_track, m_knob) = (track, knob);
        Transition = ControlTransition.None;
    }

    protected override void ShowValue(bool isOn, bool isInstant)
    {
        // Keeps 8 units free at either end: a width of 100 and a knob of 30 give 62 when on, 8
        // when off.
        var place = new Vector2(isOn ? Rect.Width - m_knob.Rect.Width - 8 : 8, 0);
        var color = isOn ? Kit.Teal : Kit.PaperEdge;
        // A slide still under way would go on writing over the new values, even those set at once.
        Tweens.Kill(m_knob.Node);
        Tweens.Kill(m_track);
        if (isInstant)
        {
            (m_knob.Rect.AnchoredPosition, m_track.Color) = (place, color);
            return;
        }
        m_knob.Rect.MoveTo(place, SlideTime);
        Tween.To(m_track, static t => t.Color, static (t, c) => t.Color = c, color, SlideTime);
    }
}
