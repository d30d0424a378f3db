/*
 * Turns a key and its modifiers into an edit action. Resolve first asks the rules of the platform,
 * command style on macOS and iOS and control style elsewhere, then the common ones. In the
 * platform's tables null means that the next one is asked. Shift is applied to moves only at the
 * end, so the tables name just the plain move.
 */
using static Halvane.EditAction;
using Key = Halvane.NativeKeyCode;

namespace Halvane;

public static class PlatformKeySemantics
{
    public static bool PrimaryModifierIsCommand => OperatingSystem.IsMacOS() || OperatingSystem.IsIOS();

    /// <summary>The key that is held for copying and the like.</summary>
    public static NativeModifiers PrimaryModifier => PrimaryModifierIsCommand ? NativeModifiers.Cmd : NativeModifiers.Ctrl;
}

/// <summary>What keys do in a text by the habits of the platform. With Shift, every move selects.</summary>
public sealed class InputPlatformKeyMap(bool isMacOS)
{
    public static InputPlatformKeyMap Instance { get; } = new(PlatformKeySemantics.PrimaryModifierIsCommand);

    public EditAction Resolve(Key key, NativeModifiers modifiers)
    {
        var shift = modifiers.HasFlag(NativeModifiers.Shift);
        var action = (isMacOS ? ResolveCommandStyle(key, modifiers, shift) : ResolveControlStyle(key, modifiers, shift)) ?? ResolveCommon(key, modifiers, shift);
        // Needs the selecting actions to stand in the enum in the same order as the moves:
        // FirstMove becomes FirstSelect, the one after it the next. A new move needs its
        // counterpart at the same place. Actions outside the range stay as they are.
        return shift && action is >= FirstMove and <= LastMove ? action + (FirstSelect - FirstMove) : action;
    }

    static EditAction? ResolveCommandStyle(Key key, NativeModifiers modifiers, bool shift)
    {
        var (command, option) = (modifiers.HasFlag(NativeModifiers.Cmd), modifiers.HasFlag(NativeModifiers.Alt));
        // Cmd switches the Ctrl chords off: Ctrl+K deletes to the end of the line, but Cmd+Ctrl+K
        // comes out as None.
        var control = modifiers.HasFlag(NativeModifiers.Ctrl) && !command;
        // The order decides when several modifiers are held. Cmd+Alt+Left goes to the start of the
        // line, as Cmd is asked first; Cmd+Alt+Delete means nothing to Cmd and so deletes a word.
        // Home and End reach the document's edges even without a modifier.
        return (command ? Shortcut(key, shift) ?? ToEdge(key) : null) ?? (option ? ByWord(key) : null) ?? (control ? ControlChord(key) : null)
            ?? ToDocumentEdge(key);
    }

    /// <summary>Ctrl with Alt is no shortcut: on many keyboards it types characters.</summary>
    static EditAction? ResolveControlStyle(Key key, NativeModifiers modifiers, bool shift)
    {
        // Has to come before the check for Ctrl, which would turn this key away.
        if (key is Key.F10 && modifiers is NativeModifiers.Shift) return OpenContextMenu;
        // Null hands the key to ResolveCommon, so Alt+Left still moves by one character.
        if ((modifiers & (NativeModifiers.Ctrl | NativeModifiers.Alt)) is not NativeModifiers.Ctrl) return null;
        return key is Key.Y ? Redo : Shortcut(key, shift) ?? ByWord(key) ?? ToDocumentEdge(key);
    }

    /// <summary>
    /// Has an answer for every key, so Resolve never ends with null. For Insert, Ctrl is looked at
    /// before Shift: with both held it copies.
    /// </summary>
    static EditAction ResolveCommon(Key key, NativeModifiers modifiers, bool shift) => key switch
    {
        Key.LeftArrow => MoveLeft,
        Key.RightArrow => MoveRight,
        Key.UpArrow => MoveUp,
        Key.DownArrow => MoveDown,
        Key.Home => MoveLineStart,
        Key.End => MoveLineEnd,
        Key.PageUp => MovePageUp,
        Key.PageDown => MovePageDown,
        Key.Backspace => DeletePrev,
        Key.Delete => shift ? Cut : DeleteNext,
        Key.Insert => modifiers.HasFlag(NativeModifiers.Ctrl) ? Copy : shift ? Paste : None,
        Key.Escape => Cancel,
        Key.Return or Key.KeypadEnter => InsertNewline,
        Key.ContextMenu when modifiers is NativeModifiers.None or NativeModifiers.Shift => OpenContextMenu,
        _ => None,
    };

    static EditAction? Shortcut(Key key, bool shift) => key switch
    {
        Key.A => SelectAll,
        Key.C => Copy,
        Key.V => shift ? PasteAsPlain : Paste,
        Key.X => Cut,
        Key.Z => shift ? Redo : Undo,
        _ => null,
    };

    static EditAction? ByWord(Key key) => key switch
    {
        Key.LeftArrow => MoveWordLeft,
        Key.RightArrow => MoveWordRight,
        Key.Backspace => DeleteWordPrev,
        Key.Delete => DeleteWordNext,
        _ => null,
    };

    static EditAction? ToEdge(Key key) => key switch
    {
        Key.LeftArrow => MoveLineStart,
        Key.RightArrow => MoveLineEnd,
        Key.UpArrow => MoveDocStart,
        Key.DownArrow => MoveDocEnd,
        Key.Backspace => DeleteLineStart,
        _ => null,
    };

    static EditAction? ToDocumentEdge(Key key) => key switch { Key.Home => MoveDocStart, Key.End => MoveDocEnd, _ => null };

    static EditAction? ControlChord(Key key) => key switch
    {
        Key.A => MoveLineStart,
        Key.E => MoveLineEnd,
        Key.B => MoveLeft,
        Key.F => MoveRight,
        Key.P => MoveUp,
        Key.N => MoveDown,
        Key.D => DeleteNext,
        Key.H => DeletePrev,
        Key.K => DeleteLineEnd,
        Key.T => TransposeChars,
        _ => null,
    };
}
