/*
 * Notes the calls it gets as short strings, which Calls hands out and empties, and keeps the
 * latest arguments that tests read back, such as the reporter, the text context and the authority.
 * Properties are set before Note runs where a failing call should still leave its reporter or
 * authority behind. Quiescing either completes at once or waits for the test, as IsSlow says.
 * Updates of position and context are kept but not noted, so they don't appear among the calls.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane.Tests.Input;

/// <summary>A phone's keyboard and fields: notes what it is asked, and fails or takes its time where a test wants that.</summary>
sealed class ScriptedBackend : INativeInputBackend, INativeFieldBackend
{
    readonly List<string> calls = [];

    public NativeInputReporter Reporter { get; private set; } = null!;
    /// <summary>
    /// May name several calls in one string, such as "quiesce abort".
    /// </summary>
    public string? FailsAt { get; set; }

    /// <summary>Leaves it to the test to call <see cref="Quiesced"/>.</summary>
    public bool IsSlow { get; set; }
    /// <summary>
    /// Stays set after it has run, so a test can also complete the same barrier twice.
    /// </summary>
    public Action? Quiesced { get; private set; }

    public bool WantsTextContext => true;
    public (string Text, int Start, int SelectionStart, bool Restart) Context { get; private set; }
    public Vector2 Caret { get; private set; }
    public Rect Field { get; private set; }

    /// <summary>What a field's next intent must quote.</summary>
    public int Authority { get; private set; }

    public static ScriptedBackend Register(int priority = 0)
    {
        // The factory gives the instance away once: the exchange returns it and leaves null
        // behind. A later request gets null and not a back end that may have been disposed by
        // then.
        ScriptedBackend backend = new(), unused = backend;
        GlyphoraNativeInput.RegisterBackend(() => Interlocked.Exchange(ref unused!, null), priority);
        return backend;
    }

    /// <summary>Since the last time.</summary>
    public string Calls()
    {
        var all = string.Join(", ", calls);
        calls.Clear();
        return all;
    }

    public void OpenInput(in NativeInputOpenRequest request, NativeInputReporter reporter)
    {
        Reporter = reporter;
        Note("open", request.ShowSoftwareKeyboard ? "keyboard" : "");
    }

    public void QuiesceInput(NativeInputReporter reporter, NativeCompositionDisposition disposition, Action quiesced)
    {
        // When this throws, the completion is neither stored nor run, and the barrier stays
        // incomplete.
        Note("quiesce", $"{disposition}");
        Quiesced = quiesced;
        if (!IsSlow) quiesced();
    }

    public void CloseInput(NativeInputReporter reporter) => Note("close");
    public void AbortInput(NativeInputReporter reporter) => Note("abort");
    public void Dispose() => Note("dispose");
    public void SetCursorScreenPos(Vector2 screenPos, float lineHeight) => Caret = screenPos;
    public void SetInputFieldRect(Rect screenRect) => Field = screenRect;
    public void FlushPendingInput() { }

    public void PushTextContext(string text, int windowStart, int selectionStart, int selectionEnd, bool forceRestart) =>
        Context = (text, windowStart, selectionStart, forceRestart);

    public void OpenNativeField(in NativeFieldOpenRequest request, NativeInputReporter reporter)
    {
        (Reporter, Authority) = (reporter, request.Field.AuthorityRevision);
        Note("field", request.Text);
    }

    public void ReconcileNativeField(int sessionId, int sourceNativeRevision, int authorityRevision, string? text, int selectionStart, int selectionEnd)
    {
        Authority = authorityRevision;
        // A null text means that the field already has it and only the selection is sent. It is
        // written as a dash, to tell it from an empty text.
        Note("answer", $"{sourceNativeRevision} {text ?? "-"} {selectionStart}");
    }

    public void UpdateNativeField(in NativeFieldUpdateRequest request) => Note("update");

    public void FocusNativeField(int sessionId, NativeInputReporter reporter)
    {
        Reporter = reporter;
        Note("focus");
    }

    void Note(string call, string detail = "")
    {
        // The entry is added before the failure, so a call that throws is listed too. Trimming
        // removes the space that an empty detail would leave: "open" and not "open ".
        calls.Add($"{call} {detail}".TrimEnd());
        if (FailsAt?.Contains(call) == true) throw new IOException(call);
    }
}
