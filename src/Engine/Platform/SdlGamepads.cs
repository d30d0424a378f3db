using SDL;
using Zarnock.Engine.Input;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>
/// A gamepad presses the keys that lead through the game: its cross and its left stick are the arrows, the lower button is Enter and the right one
/// Escape. So whatever can be done with the keys alone can be done with a gamepad.
/// </summary>
sealed unsafe class SdlGamepads(InputState input)
{
    /// <summary>How far the stick has to lean to press an arrow, and how far to hold it.</summary>
    const short PressedFrom = 18_000, HeldFrom = 12_000;

    readonly HashSet<(SDL_JoystickID Pad, Key Key)> m_held = [];

    /// <summary>A computer without any device, or without the right to read them, has no gamepads: that is all.</summary>
    public static void Start() => SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_GAMEPAD);

    public void Take(in SDL_Event e)
    {
        switch ((SDL_EventType)e.type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                SDL_OpenGamepad(e.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                var gone = e.gdevice.which;
                foreach (var (pad, key) in m_held.Where(held => held.Pad == gone).ToArray()) Hold(pad, key, false);
                SDL_CloseGamepad(SDL_GetGamepadFromID(gone));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP when KeyOf((SDL_GamepadButton)e.gbutton.button) is { } key:
                Hold(e.gbutton.which, key, (SDL_EventType)e.type is SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION when (SDL_GamepadAxis)e.gaxis.axis is SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTX:
                Lean(e.gaxis.which, e.gaxis.value, Key.LeftArrow, Key.RightArrow);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION when (SDL_GamepadAxis)e.gaxis.axis is SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY:
                Lean(e.gaxis.which, e.gaxis.value, Key.UpArrow, Key.DownArrow);
                break;
        }
    }

    static Key? KeyOf(SDL_GamepadButton button) => button switch
    {
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_UP => Key.UpArrow,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_DOWN => Key.DownArrow,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_LEFT => Key.LeftArrow,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_DPAD_RIGHT => Key.RightArrow,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_SOUTH => Key.Return,
        SDL_GamepadButton.SDL_GAMEPAD_BUTTON_EAST => Key.Escape,
        _ => null,
    };

    void Lean(SDL_JoystickID pad, short value, Key below, Key above)
    {
        Hold(pad, below, -value >= (m_held.Contains((pad, below)) ? HeldFrom : PressedFrom));
        Hold(pad, above, value >= (m_held.Contains((pad, above)) ? HeldFrom : PressedFrom));
    }

    void Hold(SDL_JoystickID pad, Key key, bool isHeld)
    {
        if (!(isHeld ? m_held.Add((pad, key)) : m_held.Remove((pad, key)))) return;
        input.Send(isHeld ? InputEvent.KeyDown(key) : InputEvent.KeyUp(key));
    }
}
