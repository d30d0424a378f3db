using Zarnock.Engine.Input;
using static Halvane.NativeKeyCode;

namespace Halvane;

public static class NativeKeyCodeExtensions
{
    public const NativeKeyCode MaxDelivered = ContextMenu;

    static ReadOnlySpan<NativeKeyCode> Alphabet => [A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z];

    /// <summary>Whether a back end may report a key of this number.</summary>
    public static bool IsDeliverable(int keyCode) => keyCode is >= 0 and <= (int)MaxDelivered and not (int)None;

    public static bool IsLetter(this NativeKeyCode key) => key is >= A and <= Z or I or U or >= G and <= W;

    /// <summary>False for the keys that mean nothing to editing: digits, most punctuation and function keys, modifiers.</summary>
    public static bool TryFromEngineKey(Key key, out NativeKeyCode code)
    {
        code = key switch
        {
            >= Key.A and <= Key.Z => Alphabet[key - Key.A],
            Key.LeftArrow => LeftArrow,
            Key.RightArrow => RightArrow,
            Key.UpArrow => UpArrow,
            Key.DownArrow => DownArrow,
            Key.Home => Home,
            Key.End => End,
            Key.PageUp => PageUp,
            Key.PageDown => PageDown,
            Key.Backspace => Backspace,
            Key.Delete => Delete,
            Key.Return => Return,
            Key.KeypadEnter => KeypadEnter,
            Key.Tab => Tab,
            Key.Escape => Escape,
            Key.Insert => Insert,
            Key.Backslash => Backslash,
            Key.F10 => F10,
            Key.ContextMenu => ContextMenu,
            _ => None,
        };
        return code != None;
    }
}
