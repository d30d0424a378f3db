using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// What an editor does in a frame. Edits and moves only leave marks here; once in a frame, before the texts are processed, editors that have any hand their
/// document to the text component and raise their events; when that has laid it out, the caret follows.
/// </summary>
sealed class EditorFrame(GlyphoraEditable editor)
{
    const GlyphoraCommitChanges MovesCaret = GlyphoraCommitChanges.Content | GlyphoraCommitChanges.Layout | GlyphoraCommitChanges.GlyphGeometry;

    bool isEnrolled, isTextDirty, isSelectionDirty;

    /// <summary>The text component has the document already, ahead of the frame.</summary>
    bool isShownAhead;

    /// <summary>Why the document has changed since the last frame; null when it hasn't.</summary>
    string? changeReason;

    Action<float>? ticked;
    (double Left, double Top)? pendingScroll;

    // Told to the editor's listeners, in this order: see the events of the same names there.
    public event Action? TextChanged;
    public event Action<string>? ValueChanged, DocumentChanged;
    public event Action<int, int>? SelectionChanged;

    public event Action<float>? Ticked
    {
        add
        {
            ticked += value;
            Enroll();
        }
        remove => ticked -= value;
    }

    /// <summary>The reason of the change that <see cref="ValueChanged"/> tells of.</summary>
    public string? ToldReason { get; private set; }

    bool HasWork => editor.IsActive || editor.markupReveal.IsHeld || isTextDirty || isSelectionDirty || ticked is not null;

    /// <summary>The text component has got the document, but not read it yet. That is so when the events tell of an edit.</summary>
    bool isTextUnread;

    /// <summary>The text component shows the document as it is.</summary>
    public bool IsTextShown => !isTextDirty && !(isTextUnread && editor.Host is { } text && HasAny(text.ScheduledCommitChanges, GlyphoraCommitChanges.Content));

    /// <summary>Nothing has changed since the last frame.</summary>
    public bool IsSettled => !isTextDirty && !isSelectionDirty;

    /// <summary>Takes part in frames, as long as there is something to do.</summary>
    public void Enroll()
    {
        if (isEnrolled || editor.Host is null) return;
        isEnrolled = true;
        GlyphoraBase.ProcessingStarted += Process;
    }

    public void Leave()
    {
        isEnrolled = false;
        GlyphoraBase.ProcessingStarted -= Process;
    }

    public void MarkText()
    {
        (isTextDirty, isShownAhead) = (true, false);
        Enroll();
    }

    public void MarkSelection()
    {
        (isSelectionDirty, isShownAhead) = (true, false);
        Enroll();
    }

    public void MarkChanged(string? reason)
    {
        // Typing in a style is typing.
        if (reason is not EditReasons.Style || !EditReasons.IsInput(changeReason)) changeReason = reason ?? EditReasons.Program;
        MarkText();
    }

    /// <summary>For who reads the text component before the frame gets to that. The events wait for the frame.</summary>
    public void ShowText()
    {
        if (!isTextDirty || isShownAhead || editor.Host is not { } text) return;
        editor.Present(text);
        isShownAhead = true;
    }

    /// <summary>Tells of an edit ahead of the frame, for who is about to tell what came after it.</summary>
    public void TellChange()
    {
        if (changeReason is not null && editor.Host is { } text) PublishText(text);
    }

    void Process()
    {
        // An editor before it may have ended its work.
        if (isEnrolled && editor.IsActiveAndEnabled) DoWork();
        if (!HasWork) Leave();
    }

    void DoWork()
    {
        ticked?.Invoke(CoreLoop.UnscaledDeltaTime);
        editor.markupReveal.LetGoInTime();
        editor.ReclaimFocus();
        if (isTextDirty && editor.Host is not null) PublishText(editor.Host);
        else if (editor.Host is { } host && HasAny(host.ScheduledCommitChanges, GlyphoraCommitChanges.Content))
        {
            host.Projection = editor.markupReveal.Project();
            Layout.Mark(host.Rect);
        }
        if (isSelectionDirty && editor.Host is not null) PublishSelection(editor.Host);
    }

    void PublishText(GlyphoraBase text)
    {
        (isTextDirty, isTextUnread) = (false, true);
        editor.Present(text);
        if (pendingScroll is var (left, top)) editor.ScrollTo(left, top);
        Layout.Mark(text.Rect);
        var reason = ToldReason = changeReason;
        (changeReason, isSelectionDirty) = (null, true);
        if (EditReasons.IsInput(reason)) editor.caretView.ShowAgain();
        if (editor.composition.TakeChange() || reason is not null) TextChanged?.Invoke();
        if (reason is not null)
        {
            ValueChanged?.Invoke(editor.Text);
            DocumentChanged?.Invoke(reason);
        }
        if (changeReason is not null)
            Log.Warning($"[GlyphoraEditable] Text was modified inside TextChanged/ValueChanged callback on '{editor.Name}'. "
                + "This is not supported — the change will be processed next frame.", editor);
    }

    void PublishSelection(GlyphoraBase text)
    {
        isSelectionDirty = false;
        var isLayoutCurrent = !HasAny(text.ScheduledCommitChanges, MovesCaret);
        if (isLayoutCurrent) editor.UpdateCaretAndSelection();
        SelectionChanged?.Invoke(editor.SelectionStart, editor.SelectionEnd);
        if (isLayoutCurrent) editor.caretStyles.Update();
    }

    /// <summary>Shows the same selection once more, unless it will be shown anyway when the text is laid out.</summary>
    public void ShowSelection()
    {
        if (IsSettled && editor.Host is { } text && !HasAny(text.ScheduledCommitChanges, MovesCaret)) editor.UpdateCaretAndSelection();
    }

    /// <summary>The caret may have moved since the last frame, and with it the styles that what is typed next would have.</summary>
    public void SettleCaretStyles()
    {
        if (isSelectionDirty && LayOutCaret()) editor.caretStyles.Update();
    }

    /// <summary>
    /// Has the text around the caret laid out at once, for a key that goes by words or lines: it may come in the same frame as what was typed before it, or
    /// after the user has scrolled far away.
    /// </summary>
    /// <returns>False when the text can't be scrolled to the caret now.</returns>
    public bool LayOutCaret()
    {
        if (editor.Host is not { IsRunning: true, IsProcessing: false } host) return true;
        if (!isTextDirty && IsCaretLaidOut() && !HasAny(host.ScheduledCommitChanges, MovesCaret)) return true;
        if (isTextDirty) ShowText();
        else host.Projection = editor.markupReveal.Project();
        host.LayOutNow();
        if (!IsCaretLaidOut())
        {
            host.ScrollToCodepoint(editor.CaretPosition);
            host.LayOutNow();
        }
        editor.ConcealMarkup();
        return IsCaretLaidOut();

        bool IsCaretLaidOut() => host.ContainsRenderedCodepoint(editor.CaretPosition);
    }

    /// <summary>The text component shows another mesh.</summary>
    public void OnCommitted(GlyphoraCommitChanges changes)
    {
        isTextUnread &= !HasAny(changes, GlyphoraCommitChanges.Content);
        if (HasAny(changes, GlyphoraCommitChanges.Content) && !isTextDirty) editor.ConcealMarkup();
        if (!HasAny(changes, MovesCaret)) return;
        if (HasAny(changes, GlyphoraCommitChanges.Content)) editor.CaretRenderer?.ResetBlink();
        editor.UpdateCaretAndSelection();
        if (pendingScroll is var (left, top) && !isTextDirty)
        {
            pendingScroll = null;
            editor.ScrollTo(left, top);
        }
        editor.caretStyles.Update();
        editor.NotifyGeometryChanged();
    }

    /// <summary>Scrolls now, and again when the text is handed over and laid out: until then there may be none, or one too short to scroll that far.</summary>
    public void ScrollTo(double left, double top)
    {
        if (isTextDirty) pendingScroll = (left, top);
        editor.ScrollTo(left, top);
    }

    static bool HasAny(GlyphoraCommitChanges changes, GlyphoraCommitChanges wanted) => (changes & wanted) != 0;
}
