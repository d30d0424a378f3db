using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>What becomes of an unfinished composition at a barrier.</summary>
public enum NativeCompositionDisposition { Preserve, Commit, Cancel }

public readonly record struct NativeInputOpenRequest(bool ShowSoftwareKeyboard, NativeKeyboardConfig? Keyboard, bool SecureTextEntry, bool AcceptsNewlines);

/// <summary>A platform's source of keys and text. It reports on the main thread, through the reporter it was given, and throws to refuse a call.</summary>
public interface INativeInputBackend : IDisposable
{
    /// <summary>Whether <see cref="PushTextContext"/> is of any use.</summary>
    bool WantsTextContext { get; }

    /// <summary>Starts to produce. A quiesced epoch that the back end still holds is replaced, and never closed.</summary>
    void OpenInput(in NativeInputOpenRequest request, NativeInputReporter reporter);

    /// <summary>Stops producing, settles a composition, and then calls <paramref name="quiesced"/>, at once or later.</summary>
    void QuiesceInput(NativeInputReporter reporter, NativeCompositionDisposition disposition, Action quiesced);

    /// <summary>Ends a quiesced epoch.</summary>
    void CloseInput(NativeInputReporter reporter);

    /// <summary>Drops an epoch in whatever state it is.</summary>
    void AbortInput(NativeInputReporter reporter);

    void SetCursorScreenPos(Vector2 screenPos, float lineHeight);

    void SetInputFieldRect(Rect screenRect);

    /// <summary>Reports what has been gathered so far.</summary>
    void FlushPendingInput();

    /// <summary>Tells of the text around the selection. The selection counts from the start of the whole text.</summary>
    void PushTextContext(string text, int windowStart, int selectionStart, int selectionEnd, bool forceRestart);
}
