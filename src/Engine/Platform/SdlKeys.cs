/*
 * Translates key codes, modifiers and scancodes without keeping any state. A key goes through two
 * steps: the private Key finds the Engine's key whatever Num Lock says, then the public one turns
 * the keypad's digits and period into arrows and the like when Num Lock is off. Keypad5 has no
 * such second meaning and stays as it is. Label takes another way, from the place of the key on
 * the keyboard to the letter that the current layout puts there.
 */
using System.Text;
using SDL;
using Zarnock.Engine.Input;
using static SDL.SDL3;

namespace Zarnock.Engine.Platform;

/// <summary>The library's keys in the Engine's words.</summary>
static class SdlKeys
{
    /// <summary>
    /// Each flag is tested by itself, so several can be set at once, and the left and right keys of
    /// a pair count the same. Caps Lock and Num Lock are not passed on; the public Key reads Num
    /// Lock from the library's own flags.
    /// </summary>
    public static KeyModifiers Modifiers(SDL_Keymod mod) =>
        ((mod & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : 0)
        | ((mod & SDL_Keymod.SDL_KMOD_CTRL) != 0 ? KeyModifiers.Ctrl : 0)
        // The right Alt key of many layouts types third characters.
        | ((mod & (SDL_Keymod.SDL_KMOD_ALT | SDL_Keymod.SDL_KMOD_MODE)) != 0 ? KeyModifiers.Alt : 0)
        | ((mod & SDL_Keymod.SDL_KMOD_GUI) != 0 ? KeyModifiers.Cmd : 0);

    /// <summary>The character of a key, also in layouts whose letters count as Latin ones for shortcuts.</summary>
    public static string Label(SDL_Scancode scancode)
    {
        // False asks for what the layout types, not for the code that a key event would carry,
        // which may be a Latin letter instead. Without modifiers a letter comes in its small form.
        var code = (int)SDL_GetKeyFromScancode(scancode, SDL_Keymod.SDL_KMOD_NONE, false);
        // Keys without a character, such as the arrows, have codes with a high bit set, far above
        // the last Unicode character, so IsValid turns them down before a Rune is made. Digits and
        // punctuation are valid but no letters, and get an empty label as well.
        return Rune.IsValid(code) && Rune.IsLetter(new Rune(code)) ? char.ConvertFromUtf32(code) : "";
    }

    /// <summary>The keypad's digits are arrows and the like until Num Lock is on. A Mac has no such key, and always types digits.</summary>
    public static Key Key(SDL_Keycode code, SDL_Keymod mod) => Key(code) switch
    {
        var key when (mod & SDL_Keymod.SDL_KMOD_NUM) != 0 || OperatingSystem.IsMacOS() => key,
        Input.Key.Keypad0 => Input.Key.Insert,
        Input.Key.Keypad1 => Input.Key.End,
        Input.Key.Keypad2 => Input.Key.DownArrow,
        Input.Key.Keypad3 => Input.Key.PageDown,
        Input.Key.Keypad4 => Input.Key.LeftArrow,
        Input.Key.Keypad6 => Input.Key.RightArrow,
        Input.Key.Keypad7 => Input.Key.Home,
        Input.Key.Keypad8 => Input.Key.UpArrow,
        Input.Key.Keypad9 => Input.Key.PageUp,
        Input.Key.KeypadPeriod => Input.Key.Delete,
        var key => key,
    };

    /// <summary>
    /// The ranges count from their first key, so the Engine's letters, digits, function keys and
    /// keypad digits must each stay in unbroken order: SDLK_C is 2 after SDLK_A and becomes A + 2.
    /// The keypad's 0 has its own line because the library puts it after 9. Some keys share a
    /// meaning, such as both Return codes, or Escape and the Back key. Unknown codes give None, not
    /// an error.
    /// </summary>
    static Key Key(SDL_Keycode code) => code switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Input.Key.A + (int)(code - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Input.Key.Digit0 + (int)(code - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Input.Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        >= SDL_Keycode.SDLK_KP_1 and <= SDL_Keycode.SDLK_KP_9 => Input.Key.Keypad1 + (int)(code - SDL_Keycode.SDLK_KP_1),
        SDL_Keycode.SDLK_KP_0 => Input.Key.Keypad0,
        // A Turkish keyboard has two, with and without a dot: this is the small one without.
        (SDL_Keycode)'ı' => Input.Key.I,
        SDL_Keycode.SDLK_SPACE => Input.Key.Space,
        SDL_Keycode.SDLK_BACKSLASH => Input.Key.Backslash,
        SDL_Keycode.SDLK_SLASH => Input.Key.Slash,
        SDL_Keycode.SDLK_MINUS => Input.Key.Minus,
        SDL_Keycode.SDLK_EQUALS => Input.Key.Equals,
        SDL_Keycode.SDLK_COMMA => Input.Key.Comma,
        SDL_Keycode.SDLK_PERIOD => Input.Key.Period,
        SDL_Keycode.SDLK_SEMICOLON => Input.Key.Semicolon,
        SDL_Keycode.SDLK_APOSTROPHE => Input.Key.Quote,
        SDL_Keycode.SDLK_GRAVE => Input.Key.Backquote,
        SDL_Keycode.SDLK_LEFTBRACKET => Input.Key.LeftBracket,
        SDL_Keycode.SDLK_RIGHTBRACKET => Input.Key.RightBracket,
        SDL_Keycode.SDLK_BACKSPACE => Input.Key.Backspace,
        SDL_Keycode.SDLK_TAB => Input.Key.Tab,
        SDL_Keycode.SDLK_RETURN or SDL_Keycode.SDLK_RETURN2 => Input.Key.Return,
        SDL_Keycode.SDLK_ESCAPE or SDL_Keycode.SDLK_AC_BACK => Input.Key.Escape,
        SDL_Keycode.SDLK_INSERT => Input.Key.Insert,
        SDL_Keycode.SDLK_DELETE => Input.Key.Delete,
        SDL_Keycode.SDLK_HOME => Input.Key.Home,
        SDL_Keycode.SDLK_END => Input.Key.End,
        SDL_Keycode.SDLK_PAGEUP => Input.Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Input.Key.PageDown,
        SDL_Keycode.SDLK_LEFT => Input.Key.LeftArrow,
        SDL_Keycode.SDLK_RIGHT => Input.Key.RightArrow,
        SDL_Keycode.SDLK_UP => Input.Key.UpArrow,
        SDL_Keycode.SDLK_DOWN => Input.Key.DownArrow,
        SDL_Keycode.SDLK_KP_ENTER => Input.Key.KeypadEnter,
        SDL_Keycode.SDLK_KP_PLUS => Input.Key.KeypadPlus,
        SDL_Keycode.SDLK_KP_MINUS => Input.Key.KeypadMinus,
        SDL_Keycode.SDLK_KP_MULTIPLY => Input.Key.KeypadMultiply,
        SDL_Keycode.SDLK_KP_DIVIDE => Input.Key.KeypadDivide,
        SDL_Keycode.SDLK_KP_PERIOD => Input.Key.KeypadPeriod,
        SDL_Keycode.SDLK_LSHIFT => Input.Key.LeftShift,
        SDL_Keycode.SDLK_RSHIFT => Input.Key.RightShift,
        SDL_Keycode.SDLK_LCTRL => Input.Key.LeftCtrl,
        SDL_Keycode.SDLK_RCTRL => Input.Key.RightCtrl,
        SDL_Keycode.SDLK_LALT => Input.Key.LeftAlt,
        SDL_Keycode.SDLK_RALT or SDL_Keycode.SDLK_MODE => Input.Key.RightAlt,
        SDL_Keycode.SDLK_LGUI => Input.Key.LeftCmd,
        SDL_Keycode.SDLK_RGUI => Input.Key.RightCmd,
        SDL_Keycode.SDLK_CAPSLOCK => Input.Key.CapsLock,
        SDL_Keycode.SDLK_APPLICATION or SDL_Keycode.SDLK_MENU => Input.Key.ContextMenu,
        SDL_Keycode.SDLK_PRINTSCREEN => Input.Key.PrintScreen,
        SDL_Keycode.SDLK_PAUSE => Input.Key.Pause,
        _ => Input.Key.None,
    };
}
