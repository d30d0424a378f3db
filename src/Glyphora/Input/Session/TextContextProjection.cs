namespace Halvane;

/// <summary>
/// Keeps the platform informed of the text around the selection. Each change that the platform didn't make itself gets a new version, so that
/// places which it worked out before can be refused.
/// </summary>
sealed class TextContextProjection(GlyphoraEditable editor)
{
    /// <summary>A text up to the first is sent whole; of a longer one, a window of the second.</summary>
    const int WholeContextLimit = 1024, ContextWindowLength = 512;

    /// <summary>A window stays while so much of it lies on both sides of the selection.</summary>
    const int WindowMargin = 128;

    /// <summary>No session repeats a version of an earlier one.</summary>
    static int lastVersion;

    EditorText.State? recorded, pushed;
    (int Start, int End) bounds;
    string? window;
    bool forceSync, isProjectionPending;

    public int Version { get; private set; }

    public bool IsRecorded => editor.CaptureState() == recorded;
    public bool IsTextRecorded => editor.CaptureState().Stamp == recorded?.Stamp;

    /// <param name="mirrored">The platform already shows what the editor has now.</param>
    public void Record(bool mirrored)
    {
        if (!mirrored)
            Version = lastVersion == int.MaxValue ? throw new InvalidOperationException("The native input text-context version space is exhausted.") : ++lastVersion;
        recorded = editor.CaptureState();
    }

    /// <summary>After the platform asked for this selection.</summary>
    public void RecordSelection(int start, int length) => Record(mirrored: IsTextRecorded && editor.CharSelection == (start, length));

    /// <summary>Notices what has happened behind the platform's back.</summary>
    public void Synchronize()
    {
        if (IsRecorded) return;
        forceSync |= !IsTextRecorded;
        Record(mirrored: false);
    }

    /// <summary>Has the platform forget what it knows.</summary>
    public void Restart()
    {
        forceSync = true;
        Record(mirrored: false);
    }

    /// <summary>The next push goes out even if nothing has changed.</summary>
    public void RequestProjection() => isProjectionPending = true;

    public bool IsCurrent(int version)
    {
        Synchronize();
        return version == Version;
    }

    public void SelectProducerRange(int charStart, int charLength)
    {
        RequestProjection();
        Synchronize();
        editor.SelectCharRange(charStart, charLength);
        RecordSelection(charStart, charLength);
    }

    public void Push()
    {
        if (!GlyphoraNativeInput.WantsTextContext || editor.IsComposing) return;
        Synchronize();
        if (!forceSync && !isProjectionPending && recorded == pushed) return;

        var state = recorded!.Value;
        var next = SelectContextWindow(editor.CharCount, state.SelectionStart, state.SelectionEnd);
        if (window is null || state.Stamp != pushed?.Stamp || next != bounds) (window, bounds) = (editor.CaptureRange(next.Start, next.End - next.Start), next);
        GlyphoraNativeInput.PushTextContext(window, bounds.Start, state.SelectionStart, state.SelectionEnd, forceSync);
        (pushed, forceSync, isProjectionPending) = (state, false, false);
    }

    (int Start, int End) SelectContextWindow(int total, int selectionStart, int selectionEnd)
    {
        if (total <= WholeContextLimit) return (0, total);
        var (start, end) = (Math.Min(bounds.Start, selectionStart), Math.Max(Math.Min(bounds.End, total), selectionEnd));
        var isKept = !forceSync && window is not null && end - start <= WholeContextLimit
            && (start == 0 || selectionStart - start >= WindowMargin) && (end == total || end - selectionEnd >= WindowMargin);
        if (!isKept)
        {
            start = Math.Clamp(selectionStart + (selectionEnd - selectionStart) / 2 - ContextWindowLength / 2, 0, total - ContextWindowLength);
            end = start + ContextWindowLength;
        }
        return (editor.SplitsPair(start) ? start - 1 : start, editor.SplitsPair(end) ? end + 1 : end);
    }
}
