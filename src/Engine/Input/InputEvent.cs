using System.Numerics;

namespace Zarnock.Engine.Input;

/// <summary>One thing the player did. Positions are pixels of the window from its lower left corner.</summary>
public readonly record struct InputEvent(InputEventKind Kind)
{
    public Key Key { get; init; }
    public KeyModifiers Modifiers { get; init; }
    public bool IsRepeat { get; init; }

    /// <summary>The letter on a key in the player's layout, known also while no text is being written. Empty for all other keys.</summary>
    public string Label { get; init; } = "";

    /// <summary>What a key typed, a committed or composed text, or the path of a dropped file.</summary>
    public string Text { get; init; } = "";

    /// <summary>The selected part of a composition, in UTF-16 units.</summary>
    public int SelectionStart { get; init; }
    public int SelectionLength { get; init; }

    public Vector2 Position { get; init; }

    /// <summary>1 for each notch of the wheel, up and right.</summary>
    public Vector2 Scroll { get; init; }

    public PointerButton Button { get; init; }
    public int Finger { get; init; }
    /// <summary>When a finger did it, in seconds from any beginning: a slow frame brings together what was not.</summary>
    public double Time { get; init; }
    public PointerContact Contact { get; init; }

    public static InputEvent KeyDown(Key key, KeyModifiers modifiers = 0, string text = "", bool isRepeat = false) =>
        new(InputEventKind.KeyDown) { Key = key, Modifiers = modifiers, Text = text, IsRepeat = isRepeat };

    public static InputEvent KeyUp(Key key, KeyModifiers modifiers = 0) => new(InputEventKind.KeyUp) { Key = key, Modifiers = modifiers };

    public static InputEvent Typed(string text) => new(InputEventKind.Text) { Text = text };

    public static InputEvent Composing(string text, int selectionStart, int selectionLength = 0) =>
        new(InputEventKind.Composition) { Text = text, SelectionStart = selectionStart, SelectionLength = selectionLength };

    public static InputEvent MouseMove(Vector2 position, PointerContact contact = default) =>
        new(InputEventKind.MouseMove) { Position = position, Contact = contact };

    public static InputEvent MouseDown(Vector2 position, PointerButton button = PointerButton.Primary, PointerContact contact = default) =>
        new(InputEventKind.MouseDown) { Position = position, Button = button, Contact = contact };

    public static InputEvent MouseUp(Vector2 position, PointerButton button = PointerButton.Primary, PointerContact contact = default) =>
        new(InputEventKind.MouseUp) { Position = position, Button = button, Contact = contact };

    public static InputEvent Wheel(Vector2 scroll) => new(InputEventKind.Wheel) { Scroll = scroll };

    /// <param name="kind">One of the four touch kinds.</param>
    public static InputEvent Touch(InputEventKind kind, int finger, Vector2 position, PointerContact contact = default) =>
        new(kind) { Finger = finger, Position = position, Contact = contact };
}
