/*
 * Feeds made-up SDL gamepad events to SdlGamepads and reads from InputState what they mean for
 * menus. Press and Lean each pass on one event and begin a frame, so a test can look at the result
 * right after the call.
 */
using SDL;
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;
using static SDL.SDL_EventType;
using static SDL.SDL_GamepadButton;

namespace Zarnock.Engine.Tests.Input;

public sealed class GamepadTests
{
    readonly InputState m_input = new();
    readonly SdlGamepads m_pads;

    public GamepadTests() => m_pads = new SdlGamepads(m_input);

    void Press(SDL_GamepadButton button, SDL_EventType kind = SDL_EVENT_GAMEPAD_BUTTON_DOWN)
    {
        // Both helpers use the same pad id, 7, so a release or a returning stick belongs to the
        // earlier press or lean.
        var e = new SDL_Event { gbutton = new() { type = kind, which = (SDL_JoystickID)7, button = (byte)button } };
        m_pads.Take(e);
        m_input.BeginFrame();
    }

    void Lean(SDL_GamepadAxis axis, short value)
    {
        var e = new SDL_Event { gaxis = new() { type = SDL_EVENT_GAMEPAD_AXIS_MOTION, which = (SDL_JoystickID)7, axis = (byte)axis, value = value } };
        m_pads.Take(e);
        m_input.BeginFrame();
    }

    [Fact]
    public void Cross_and_buttons_lead_submit_and_go_back()
    {
        Press(SDL_GAMEPAD_BUTTON_DPAD_LEFT);
        Assert.Equal(new(-1, 0), m_input.Navigation);
        Press(SDL_GAMEPAD_BUTTON_SOUTH);
        Assert.True(m_input.SubmitWentDown);
        Press(SDL_GAMEPAD_BUTTON_EAST);
        Assert.True(m_input.CancelWentDown);
        // The cross was held while the other two buttons were pressed; only its own release ends
        // the direction.
        Press(SDL_GAMEPAD_BUTTON_DPAD_LEFT, SDL_EVENT_GAMEPAD_BUTTON_UP);
        Assert.Equal(default, m_input.Navigation);
    }

    [Fact]
    public void The_stick_leads_once_it_leans_far_and_until_it_is_nearly_back()
    {
        // Not far enough to start, though the same value keeps the direction once the stick has
        // leaned fully.
        Lean(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, -15_000);
        Assert.Equal(default, m_input.Navigation);
        // The lowest value has no positive counterpart in a short, so this also covers the end of
        // the range. SDL's y axis points down, so negative values lead up, to (0, 1).
        Lean(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, short.MinValue);
        Lean(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, -15_000);
        Assert.Equal(new(0, 1), m_input.Navigation);
        Lean(SDL_GamepadAxis.SDL_GAMEPAD_AXIS_LEFTY, -5_000);
        Assert.Equal(default, m_input.Navigation);
    }
}
