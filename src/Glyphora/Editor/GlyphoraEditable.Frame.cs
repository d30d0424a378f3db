using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

// Edits and moves only leave marks. Once in a frame, before the texts are processed, editors that have any hand their document to the text
// component and raise their events; when that has laid it out, the caret follows.
partial class GlyphoraEditable
{
    const GlyphoraCommitChanges MovesCaret = GlyphoraCommitChanges.Content | GlyphoraCommitChanges.Layout | GlyphoraCommitChanges.GlyphGeometry;

    bool textDirty, selectionDirty;

    /// <summary>Why the document has changed since the last frame; null when it hasn't.</summary>
    string? pendingChangeReason;

    Action<float>? frameTicked;

    /// <summary>Raised in every frame, with its unscaled length in seconds.</summary>
    public event Action<float>? FrameTicked
    {
        add
        {
            frameTicked += value;
            Enroll();
        }
        remove => frameTicked -= value;
    }

    internal bool HasFrameWork => IsActive || markupReveal.IsHeld || textDirty || selectionDirty || frameTicked is not null;

    void Enroll()
    {
        if (host is not null) BusyEditors.Add(this);
    }

    internal void MarkTextDirty()
    {
        textDirty = true;
        Enroll();
    }

    void RequestSelectionUpdate()
    {
        selectionDirty = true;
        Enroll();
    }

    /// <summary>The user has moved: the caret stays on for a while.</summary>
    void MarkSelectionDirty()
    {
        RequestSelectionUpdate();
        caretRenderer?.ResetBlink();
    }

    void MarkDocumentChanged(string? reason)
    {
        // Typing in a style is typing.
        if (reason is not EditReasons.Style || !EditReasons.IsInput(pendingChangeReason)) pendingChangeReason = reason ?? EditReasons.Program;
        desiredX = float.NaN;
        markupReveal.LetGo();
        MarkTextDirty();
    }

    internal void ProcessFrame()
    {
        frameTicked?.Invoke(CoreLoop.UnscaledDeltaTime);
        markupReveal.LetGoInTime();
        ReclaimFocus();
        if (textDirty && host is not null) PublishText(host);
        else if (host?.ScheduledCommitChanges.HasAny(GlyphoraCommitChanges.Content) == true)
        {
            host.Projection = markupReveal.Project();
            Layout.Mark(host.Rect);
        }
        if (selectionDirty && host is not null) PublishSelection(host);
    }

    void PublishText(GlyphoraBase text)
    {
        textDirty = false;
        SyncPresentation(text);
        Layout.Mark(text.Rect);
        var reason = pendingChangeReason;
        (pendingChangeReason, selectionDirty) = (null, true);
        if (composition.TakeChange() || reason is not null) TextChanged?.Invoke();
        if (reason is null) return;

        ValueChanged?.Invoke(Text);
        DocumentChanged?.Invoke(reason);
        if (pendingChangeReason is not null)
            Log.Warning($"[GlyphoraEditable] Text was modified inside TextChanged/ValueChanged callback on '{Name}'. "
                + "This is not supported — the change will be processed next frame.", this);
    }

    void PublishSelection(GlyphoraBase text)
    {
        selectionDirty = false;
        var isLayoutCurrent = !text.ScheduledCommitChanges.HasAny(MovesCaret);
        if (isLayoutCurrent) UpdateCaretAndSelection();
        SelectionChanged?.Invoke(SelectionStart, SelectionEnd);
        if (isLayoutCurrent) UpdateCaretContext();
    }

    /// <summary>The caret may have moved since the last frame, and with it the styles that what is typed next would have.</summary>
    void SettleCaretContext()
    {
        if (selectionDirty && !textDirty && host?.ScheduledCommitChanges.HasAny(MovesCaret) == false) UpdateCaretContext();
    }

    void SyncPresentation(GlyphoraBase text)
    {
        Selectable.ClampToBuffer(CodepointCount);
        text.SetDocumentView(ViewText);
        text.Projection = markupReveal.Project();
        text.SetRenderAttributes(IsMasked ? NoAttributes : HasMarkupView ? null : document.CollectRenderAttributes);
        text.SetViewOverlay(IsMasked ? DisplayMaskCodepoint : -1, composition.Overlay.InsertionCodepoint, composition.Overlay.Text);
        text.NotifyViewChanged();

        // A row of stars is no markup.
        static void NoAttributes(int start, int end, List<AttributeSpan> spans, List<(int, int)> protectedRanges) { }
    }

    void OnCommitted(GlyphoraCommitChanges changes)
    {
        if (changes.HasAny(GlyphoraCommitChanges.Content)) RebuildMarkupViewMap();
        if (!changes.HasAny(MovesCaret)) return;
        caretView.Invalidate();
        if (changes.HasAny(GlyphoraCommitChanges.Content)) caretRenderer?.ResetBlink();
        UpdateCaretAndSelection();
        if (pendingScroll is var (left, top) && !textDirty)
        {
            pendingScroll = null;
            ScrollTo(left, top);
        }
        UpdateCaretContext();
        NotifyGeometryChanged();
    }

    void OnSelectableSelectionChanged(SelectionChangedArgs change)
    {
        MarkSelectionDirty();
        if (change.UserEvent is not SelectionEvents.Normalize) caretView.FollowsSelection = change.UserEvent is not SelectionEvents.All;
        NotifyGeometryChanged();
        if (MarkupVisibility is MarkupVisibility.RevealActiveRange) markupReveal.Follow();
        if (change.UserEvent is not (SelectionEvents.Input or SelectionEvents.Normalize)) styleEdits.DiscardForTyping();
    }

    void NotifyGeometryChanged() => InputGeometryChanged?.Invoke();
}

file static class CommitChanges
{
    public static bool HasAny(this GlyphoraCommitChanges changes, GlyphoraCommitChanges wanted) => (changes & wanted) != 0;
}
