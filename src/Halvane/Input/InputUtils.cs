using System.Numerics;
using Zarnock.Engine.Input;
using Zarnock.Engine.Loop;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Keys, the one pointer that matters, and the input method, for components that don't wait for an event.</summary>
public static class InputUtils
{
    static bool hasStartedIme;

    /// <summary>What the current input module reads, if there is one.</summary>
    public static InputState? EventSystemInput => EventSystem.Current?.CurrentModule?.Input;

    /// <summary>The first finger, or else the mouse.</summary>
    public static Vector2 MousePosition => Input.Touches is [var first, ..] ? first.Position : Input.MousePosition;

    /// <summary>What was typed in this frame.</summary>
    public static string InputString => Input.TypedText;
    public static string CompositionString => Input.CompositionText;

    static InputState Input => InputState.Current;

    public static bool GetKey(Key key) => Input.IsDown(key);
    public static bool GetKeyDown(Key key) => Input.WentDown(key);
    public static bool GetMouseButtonDown(PointerButton button) => Input.WentDown(button);
    public static bool GetTouchBegan() => Input.Touches is [{ Phase: TouchPhase.Began }, ..];

    public static bool GetPointerPressed() =>
        Input.Touches is [var first, ..] ? first.Phase is not (TouchPhase.Ended or TouchPhase.Canceled) : Input.IsDown(PointerButton.Primary);

    /// <summary>Switches typing on, or off again. Typing that somebody else began is left to them.</summary>
    public static void SetImeEnabled(bool enabled, bool isSecret = false)
    {
        if (enabled) GameHost.Current.Platform.TextInput.Start(isSecret);
        else if (hasStartedIme) GameHost.Current.Platform.TextInput.Stop();
        hasStartedIme = enabled;
    }

    /// <param name="position">The foot of the caret, in pixels from the upper left corner of the window.</param>
    /// <param name="lineHeight">The list of candidates keeps clear of so much above it.</param>
    public static void SetImeCursorPosition(Vector2 position, float lineHeight = 0) =>
        GameHost.Current.Platform.TextInput.SetArea(new(position.X, UiScreen.PixelSize.Y - position.Y, 1, lineHeight), 0);
}
