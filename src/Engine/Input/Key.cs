/*
 * Names keys for the input code, which also compares them by position: InputState treats A to Z as
 * letters and Insert to DownArrow as a block, so a member put inside either range changes what
 * typing does.
 */
namespace Zarnock.Engine.Input;

/// <summary>A key by what the player's keyboard layout makes of it.</summary>
public enum Key
{
    None,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    Space, Backslash, Slash, Minus, Equals, Comma, Period, Semicolon, Quote, Backquote, LeftBracket, RightBracket,
    /// <summary>
    /// Insert through DownArrow must stay together: a key of that block that also types text is
    /// reported as None.
    /// </summary>
    Backspace, Tab, Return, Escape, Insert, Delete, Home, End, PageUp, PageDown,
    LeftArrow, RightArrow, UpArrow, DownArrow,
    KeypadEnter, KeypadPlus, KeypadMinus, KeypadMultiply, KeypadDivide, KeypadPeriod,
    Keypad0, Keypad1, Keypad2, Keypad3, Keypad4, Keypad5, Keypad6, Keypad7, Keypad8, Keypad9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
    LeftShift, RightShift, LeftCtrl, RightCtrl, LeftAlt, RightAlt, LeftCmd, RightCmd,
    CapsLock, ContextMenu, PrintScreen, Pause,
}
