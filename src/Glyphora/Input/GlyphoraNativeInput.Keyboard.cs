using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

// The keyboard on the screen, and what sessions tell the back end and the input method. Without a back end that is lost.
partial class GlyphoraNativeInput
{
    public static event Action<bool>? KeyboardVisibilityChanged;
    public static event Action<KeyboardEvent>? KeyboardChanged;

    /// <summary>True from when the keyboard has arrived until it is gone.</summary>
    public static bool IsKeyboardVisible { get; private set; }

    /// <summary>The pixels that the keyboard covers, or is about to; empty from when it begins to leave.</summary>
    public static Rect KeyboardArea { get; private set; }

    internal static bool WantsTextContext => CommandBackend?.WantsTextContext ?? false;

    /// <summary>Has the back end report what it has gathered.</summary>
    public static void FlushPendingInput() => CommandBackend?.FlushPendingInput();

    internal static void SetInputFieldRect(Rect screenRect)
    {
        if (!IsValidRect(screenRect)) throw new ArgumentException("The input field rectangle is invalid.", nameof(screenRect));
        CommandBackend?.SetInputFieldRect(screenRect);
    }

    internal static void SetCursorScreenPos(Vector2 screenPos, float lineHeight)
    {
        if (!float.IsFinite(screenPos.X) || !float.IsFinite(screenPos.Y)) throw new ArgumentException("The cursor position is not finite.", nameof(screenPos));
        if (!float.IsFinite(lineHeight) || lineHeight < 0) throw new ArgumentOutOfRangeException(nameof(lineHeight));
        CommandBackend?.SetCursorScreenPos(screenPos, lineHeight);
    }

    internal static void PushTextContext(string text, int windowStart, int selectionStart, int selectionEnd, bool forceRestart) =>
        CommandBackend?.PushTextContext(text, windowStart, selectionStart, selectionEnd, forceRestart);

    internal static void SetImeEnabled(bool enabled, bool isSecret = false) => InputUtils.SetImeEnabled(enabled, isSecret);

    /// <summary>An input method counts from the top of the window.</summary>
    internal static void SetImeCursorPosition(Vector2 screenPos, float lineHeight = 0) =>
        InputUtils.SetImeCursorPosition(new(screenPos.X, UiScreen.PixelSize.Y - screenPos.Y), lineHeight);

    internal static bool IsValidRect(Rect rect) =>
        float.IsFinite(rect.X) && float.IsFinite(rect.Y) && rect is { Width: >= 0 and < float.PositiveInfinity, Height: >= 0 and < float.PositiveInfinity };

    internal static void DispatchKeyboardEvent(in KeyboardEvent value)
    {
        if (value.phase is not KeyboardEventPhase.AnimationProgress) KeyboardArea = value.IsHidingPhase ? default : value.area;
        KeyboardChanged?.Invoke(value);
        if (value.phase is KeyboardEventPhase.DidShow or KeyboardEventPhase.DidHide) DispatchKeyboardVisibilityChanged(value.IsShowingPhase);
    }

    internal static void DispatchKeyboardAreaChanged(bool visible, Rect area)
    {
        KeyboardArea = visible ? area : default;
        DispatchKeyboardVisibilityChanged(visible);
    }

    static void DispatchKeyboardVisibilityChanged(bool visible)
    {
        if (visible == IsKeyboardVisible) return;
        IsKeyboardVisible = visible;
        KeyboardVisibilityChanged?.Invoke(visible);
    }
}
