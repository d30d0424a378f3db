/*
 * Follows the state of a button: Show undoes the grey of the last state, sets colours and border
 * at once, and starts a tween for the movement. The resting colours are read when the component is
 * made, so the shapes must have theirs by then.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>Sinks a button's face onto its edge while it is pressed, and greys both, with what stands on them, while it can't be.</summary>
sealed class ButtonLook(Button button, Shape face, Shape? ground) : UiComponent
{
    const float SinkTime = 0.06f, RiseTime = 0.18f;

    readonly Color m_color = face.Color, m_edgeColor = ground?.Color ?? default;
    readonly List<(Graphic Graphic, Color Color)> m_greyed = [];

    protected override void OnEnabled()
    {
        button.StateChanged += Show;
        Show(button.CurrentState);
    }

    protected override void OnDisabled()
    {
        button.StateChanged -= Show;
        // A tween cut off midway would leave the face half sunk or shrunk, so it is put back to
        // rest by hand.
        Tweens.Kill(face.Node);
        (face.Rect.AnchoredPosition, face.Node.LocalScale) = (Vector2.Zero, Vector3.One);
    }

    void Show(ControlState state)
    {
        // Must come before Grey: a second Disabled in a row would otherwise note the grey as the
        // graphics' own colour.
        foreach (var (graphic, color) in m_greyed) graphic.Color = color;
        m_greyed.Clear();
        if (state == ControlState.Disabled) Grey(face.Node);
        face.Color = state switch
        {
            ControlState.Disabled => Kit.Idle,
            ControlState.Highlighted or ControlState.Selected => Color.Lerp(m_color, Color.White, 0.08f),
            _ => m_color,
        };
        face.BorderWidth = state == ControlState.Selected ? Kit.FocusWidth : 0;
        if (state == ControlState.Selected) face.BorderColor = Kit.FocusColor(button.Node, m_color);
        if (ground is not null) ground.Color = state == ControlState.Disabled ? Color.Clear : m_edgeColor;

        var isPressed = state == ControlState.Pressed;
        var (time, ease) = isPressed ? (SinkTime, TweenEase.OutQuad) : (RiseTime, TweenEase.OutBack);
        Tweens.Kill(face.Node);
        // Without a ground there is no edge to sink onto, so the face shrinks to 97 % instead.
        if (ground is null) face.Node.ScaleTo(isPressed ? 0.97f : 1, time).SetEase(ease);
        else face.Rect.MoveYTo(isPressed ? -Kit.ButtonEdge * 0.8f : 0, time).SetEase(ease);
    }

    void Grey(Node node)
    {
        foreach (var child in node.Children)
        {
            if (child.GetComponent<Graphic>() is { } graphic)
            {
                m_greyed.Add((graphic, graphic.Color));
                graphic.Color = Kit.IdleText;
            }
            // Goes on below nodes without a graphic too, since a label may sit deeper.
            Grey(child);
        }
    }
}
