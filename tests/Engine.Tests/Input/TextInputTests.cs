/*
 * Checks how InputState turns raw key and text events into typing, into key presses spread over
 * frames, and into the press that works a button. No host is needed: the tests send events and
 * begin the frames themselves. Two further tests cover the translation of SDL key codes and the
 * choice of addresses that may be opened.
 */
using SDL;
using Zarnock.Engine.Input;
using Zarnock.Engine.Platform;

namespace Zarnock.Engine.Tests.Input;

public sealed class TextInputTests
{
    readonly InputState m_input = new();

    [Fact]
    public void Keys_and_the_text_they_type_are_read_in_order_as_one_event_each()
    {
        // Text joins the key before it. The "c" is dropped because Ctrl is held, but Ctrl with Alt
        // keeps its "@", as AltGr can arrive that way. An arrow with a "4" counts as the digit and
        // loses its key, and "\r" adds no text to Return. Text after a composition has no key and
        // stands alone.
        Send(
            InputEvent.KeyDown(Key.H), InputEvent.Typed("h"), InputEvent.KeyDown(Key.H, isRepeat: true), InputEvent.Typed("h"),
            InputEvent.KeyDown(Key.C, KeyModifiers.Ctrl), InputEvent.Typed("c"),
            InputEvent.KeyDown(Key.Q, KeyModifiers.Ctrl | KeyModifiers.Alt), InputEvent.Typed("@"),
            InputEvent.KeyDown(Key.LeftArrow), InputEvent.Typed("4"), InputEvent.KeyDown(Key.Return), InputEvent.Typed("\r"),
            InputEvent.Composing("にほ", 2), new InputEvent(InputEventKind.CompositionEnd), InputEvent.Typed("日本👍"));

        var read = new List<string>();
        while (m_input.TryReadText(out var e)) read.Add($"{e.Kind} {e.Key} {e.Text}");

        Assert.Equal(
        [
            "KeyDown H h", "KeyDown H h", "KeyDown C ", "KeyDown Q @", "KeyDown None 4", "KeyDown Return ",
            "Composition None にほ", "CompositionEnd None ", "Text None 日本👍",
        ], read);
        Assert.False(m_input.TryReadText(out _));
    }

    [Fact]
    public void A_window_that_is_closed_knows_whether_all_that_was_typed_has_been_heard()
    {
        // E comes twice, and one frame can't show two presses of the same key, so something is
        // left over after the first frame.
        foreach (var key in (Key[])[Key.E, Key.E, Key.L])
        {
            m_input.Send(InputEvent.KeyDown(key));
            m_input.Send(InputEvent.KeyUp(key));
        }
        m_input.BeginFrame();
        Assert.True(m_input.IsBehind);
        // What is held back on purpose doesn't count as being behind, though the same events are
        // still waiting.
        m_input.IsHeldBack = () => true;
        Assert.False(m_input.IsBehind);
        m_input.IsHeldBack = null;
        m_input.BeginFrame();
        Assert.False(m_input.IsBehind);
    }

    [Fact]
    public void Space_presses_what_Enter_does_but_not_between_two_words()
    {
        // The tuple's parts are evaluated from left to right, so the presses keep the order of
        // their times.
        Assert.Equal((true, false), (Press(Key.Space, at: 1), Press(Key.S, at: 2)));
        Assert.False(Press(Key.Space, at: 2.3));
        Assert.True(Press(Key.Return, at: 2.4));
        // The wait counts from the S at 2: 0.9 seconds later Space is still part of the text, 1.1
        // seconds later it presses. Neither Return nor the refused spaces make it longer.
        Assert.False(Press(Key.Space, at: 2.9));
        Assert.True(Press(Key.Space, at: 3.1));
        // Tab ends the wait, so Space presses just 0.2 seconds after the S.
        Assert.Equal((false, false, true), (Press(Key.S, at: 4), Press(Key.Tab, at: 4.1), Press(Key.Space, at: 4.2)));

        bool Press(Key key, double at)
        {
            // Down and up fall into one frame, and the press must be seen all the same.
            m_input.Send(InputEvent.KeyDown(key));
            m_input.Send(InputEvent.KeyUp(key));
            m_input.BeginFrame(now: at);
            return m_input.PressWentDown;
        }
    }

    /// <summary>
    /// SDL uses the Unicode character as the code of a printing key, so the dotless letter comes
    /// with a code of its own.
    /// </summary>
    [Theory]
    [InlineData((SDL_Keycode)'ı', SDL_Keymod.SDL_KMOD_NONE, Key.I)]
    [InlineData((SDL_Keycode)'i', SDL_Keymod.SDL_KMOD_NONE, Key.I)]
    [InlineData(SDL_Keycode.SDLK_KP_4, SDL_Keymod.SDL_KMOD_NUM, Key.Keypad4)]
    [InlineData(SDL_Keycode.SDLK_KP_4, SDL_Keymod.SDL_KMOD_NONE, Key.LeftArrow)]
    public void Both_letters_I_of_a_Turkish_keyboard_are_one_key_and_a_digit_is_an_arrow_without_Num_Lock(SDL_Keycode code, SDL_Keymod mod, Key key) =>
        Assert.Equal(key, SdlKeys.Key(code, mod));

    [Theory]
    [InlineData("https://example.org/a?b=c", true)]
    [InlineData("mailto:someone@example.org?subject=Hello%20there", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("example.org", false)]
    [InlineData("/usr/bin/true", false)]
    [InlineData("javascript:alert(1)", false)]
    [InlineData("https://example.org/ --flag", false)]
    public void Only_web_and_mail_addresses_are_opened(string address, bool opened)
    {
        var opener = new ScriptedOpener();

        Assert.Equal(opened, opener.Open(address));
        // The result alone wouldn't show that a refused address was still passed on, so the list
        // is checked too.
        Assert.Equal(opened, opener.Opened.Count == 1);
    }

    /// <summary>
    /// Sends everything within a single frame.
    /// </summary>
    void Send(params ReadOnlySpan<InputEvent> events)
    {
        foreach (var e in events) m_input.Send(e);
        m_input.BeginFrame();
    }
}
