/*
 * Take gets one library event at a time, translates it and sends the result to the InputState;
 * kinds without a case are ignored. Three things are remembered between events: which finger has
 * which number, whether a composition is open, and the pen's latest pressure, tilt and twist.
 * Positions from the mouse, the pen and drops go through ToPixels, while those of fingers are
 * fractions of the window and are scaled in TakeFinger.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using SDL;
using Zarnock.Engine.Input;

namespace Zarnock.Engine.Platform;

/// <summary>Turns the library's events into the Engine's: pixels instead of window units, y up instead of down.</summary>
sealed unsafe class SdlInput(SdlWindow window, InputState input)
{
    /// <summary>
    /// The index is the number the Engine sees, the value the library's id plus 1, and 0 marks a
    /// free place. With fingers 7 and 9 down it holds [8, 10]. When 7 lifts it is [0, 10], and a
    /// new finger 12 becomes number 0: [13, 10].
    /// </summary>
    readonly List<ulong> m_fingers = [];
    bool m_isComposing;
    /// <summary>
    /// Axis events only change this value. It travels with the pen's next move, press or release.
    /// </summary>
    PointerContact m_pen = new(0, IsPen: true);

    public void Take(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_KEY_DOWN:
                input.Send(InputEvent.KeyDown(SdlKeys.Key(e.key.key, e.key.mod), SdlKeys.Modifiers(e.key.mod), isRepeat: e.key.repeat) with
                {
                    Label = SdlKeys.Label(e.key.scancode),
                });
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                input.Send(InputEvent.KeyUp(SdlKeys.Key(e.key.key, e.key.mod), SdlKeys.Modifiers(e.key.mod)));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Compose(Marshal.PtrToStringUTF8((nint)e.edit.text) ?? "", e.edit.start, e.edit.length);
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                // The finished text takes the place of the composed one, so the composition ends
                // before the text is sent.
                EndComposition();
                input.Send(InputEvent.Typed(Marshal.PtrToStringUTF8((nint)e.text.text) ?? ""));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                input.Send(InputEvent.MouseMove(ToPixels(e.motion.x, e.motion.y)));
                break;
            // Other buttons, such as 4 and 5 on the side of a mouse, fail this condition and are
            // dropped.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when Button(e.button.button) is { } button:
                input.Send(InputEvent.MouseDown(ToPixels(e.button.x, e.button.y), button));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when Button(e.button.button) is { } button:
                input.Send(InputEvent.MouseUp(ToPixels(e.button.x, e.button.y), button));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                input.Send(InputEvent.Wheel(new Vector2(e.wheel.x, e.wheel.y)));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN or SDL_EventType.SDL_EVENT_FINGER_MOTION
                or SDL_EventType.SDL_EVENT_FINGER_UP or SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                TakeFinger(e.tfinger);
                break;
            case SDL_EventType.SDL_EVENT_PEN_AXIS:
                TakeAxis(e.paxis);
                break;
            case SDL_EventType.SDL_EVENT_PEN_MOTION:
                input.Send(InputEvent.MouseMove(ToPixels(e.pmotion.x, e.pmotion.y), m_pen));
                break;
            case SDL_EventType.SDL_EVENT_PEN_PROXIMITY_OUT:
                // Nothing lies under it any more.
                input.Send(InputEvent.MouseMove(new(-1, -1)));
                break;
            case SDL_EventType.SDL_EVENT_PEN_DOWN:
                input.Send(InputEvent.MouseDown(ToPixels(e.ptouch.x, e.ptouch.y), contact: m_pen));
                break;
            case SDL_EventType.SDL_EVENT_PEN_UP:
                input.Send(InputEvent.MouseUp(ToPixels(e.ptouch.x, e.ptouch.y), contact: m_pen));
                break;
            case SDL_EventType.SDL_EVENT_DROP_FILE or SDL_EventType.SDL_EVENT_DROP_TEXT:
                var isFile = (SDL_EventType)e.type == SDL_EventType.SDL_EVENT_DROP_FILE;
                input.Send(new InputEvent(isFile ? InputEventKind.FileDrop : InputEventKind.TextDrop)
                {
                    Text = Marshal.PtrToStringUTF8((nint)e.drop.data) ?? "",
                    Position = ToPixels(e.drop.x, e.drop.y),
                });
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                // The rest of a composition may never arrive without the focus, so it isn't left
                // open.
                EndComposition();
                break;
        }
    }

    /// <summary>
    /// With a density of 2 and a window 200 pixels high, the point (10, 0) becomes (21, 199).
    /// Without the half it would be y = 200, just outside.
    /// </summary>
    Vector2 ToPixels(float x, float y)
    {
        var density = window.PixelDensity;
        // The middle of the pixel that is meant, so that the topmost row still lies within the window.
        return new Vector2((x + 0.5f) * density, window.PixelSize.Y - (y + 0.5f) * density);
    }

    static PointerButton? Button(byte button) => button switch
    {
        1 => PointerButton.Primary,
        2 => PointerButton.Middle,
        3 => PointerButton.Secondary,
        _ => null,
    };

    void Compose(string text, int start, int length)
    {
        // An empty text means that the composition was emptied or given up.
        if (text == "")
        {
            EndComposition();
            return;
        }
        m_isComposing = true;
        // The library counts characters, strings count UTF-16 units.
        var from = Utf16Index(text, Math.Max(0, start));
        // The length is the distance between two converted ends, because a character may take two
        // units. In "a😀b" a start of 1 and a length of 1 give from = 1 and an end of 3, so 2 units
        // are marked. Negative values count as 0.
        input.Send(InputEvent.Composing(text, from, Utf16Index(text, Math.Max(0, start) + Math.Max(0, length)) - from));
    }

    /// <summary>
    /// May be called at any time: it sends one end for each composition, and nothing when none is
    /// open.
    /// </summary>
    void EndComposition()
    {
        if (!m_isComposing) return;
        m_isComposing = false;
        input.Send(new InputEvent(InputEventKind.CompositionEnd));
    }

    /// <summary>
    /// Counts beyond the end of the text give its length.
    /// </summary>
    static int Utf16Index(string text, int characters)
    {
        var index = 0;
        while (characters-- > 0 && index < text.Length) index += char.IsSurrogatePair(text, index) ? 2 : 1;
        return index;
    }

    void TakeFinger(in SDL_TouchFingerEvent e)
    {
        var kind = e.type switch
        {
            SDL_EventType.SDL_EVENT_FINGER_DOWN => InputEventKind.TouchDown,
            SDL_EventType.SDL_EVENT_FINGER_MOTION => InputEventKind.TouchMove,
            SDL_EventType.SDL_EVENT_FINGER_UP => InputEventKind.TouchUp,
            _ => InputEventKind.TouchCancel,
        };
        // Fingers are numbered from 0 by the places that are free.
        var id = (ulong)e.fingerID + 1;
        var finger = m_fingers.IndexOf(id);
        if (finger < 0)
        {
            // A finger whose touch down was not seen has no number, so its other events are
            // dropped.
            if (kind != InputEventKind.TouchDown) return;
            // The list grows only when no place is free, so the numbers stay small.
            finger = m_fingers.IndexOf(0);
            if (finger < 0)
            {
                finger = m_fingers.Count;
                m_fingers.Add(0);
            }
            m_fingers[finger] = id;
        }
        // The place is free for the next finger, but this last event still carries its number.
        if (kind is InputEventKind.TouchUp or InputEventKind.TouchCancel) m_fingers[finger] = 0;
        var size = window.PixelSize;
        // The library gives 0 to 1 from the top: in a window 800 pixels high, 0.25 becomes y =
        // 600. Its timestamps are nanoseconds, the Engine's time is in seconds.
        input.Send(InputEvent.Touch(kind, finger, new Vector2(e.x * size.X, (1 - e.y) * size.Y), new PointerContact(e.pressure)) with { Time = e.timestamp / 1e9 });
    }

    /// <summary>
    /// The library gives degrees: a tilt of 45 becomes 0.5, a rotation of 90 becomes a twist of
    /// 0.25. Each axis comes in an event of its own, so the others keep their values.
    /// </summary>
    void TakeAxis(in SDL_PenAxisEvent e) => m_pen = e.axis switch
    {
        SDL_PenAxis.SDL_PEN_AXIS_PRESSURE => m_pen with { Pressure = e.value },
        SDL_PenAxis.SDL_PEN_AXIS_XTILT => m_pen with { Tilt = m_pen.Tilt with { X = e.value / 90 } },
        SDL_PenAxis.SDL_PEN_AXIS_YTILT => m_pen with { Tilt = m_pen.Tilt with { Y = e.value / 90 } },
        SDL_PenAxis.SDL_PEN_AXIS_ROTATION => m_pen with { Twist = e.value / 360 },
        _ => m_pen,
    };
}
