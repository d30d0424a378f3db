namespace Halvane;

/// <summary>The keys that editing knows, on every platform. Back ends pass the numbers: they never change.</summary>
public enum NativeKeyCode
{
    A = 0, B, C, D, E, F, H, K, N, P, T, V, X, Y, Z,
    LeftArrow = 15, RightArrow, UpArrow, DownArrow, Home, End, PageUp, PageDown,
    Backspace = 23, Delete, Return, KeypadEnter, Tab, Escape, Insert,
    None = 30,
    I = 31, U, Backslash, G, J, L, M, O, Q, R, S, W,
    F10 = 43, ContextMenu,
}
