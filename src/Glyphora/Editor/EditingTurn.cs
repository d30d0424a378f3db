using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// The turn of an editor to be edited. One at a time has it. It ends only when the platform has let go of the editor, which may take a while; who
/// wants to be next meanwhile waits in a slot for one. Any handler may activate or deactivate anybody at any moment.
/// </summary>
sealed class EditingTurn(GlyphoraEditable editor)
{
    static (GlyphoraEditable? Editor, bool ShowKeyboard) next;

    /// <summary>Above 0 while somebody's turn ends.</summary>
    static int endingDepth;

    /// <summary>Why the turn would end if it did now, and why it is ending.</summary>
    EditingEndReason nextReason, reason;

    /// <summary>The list that the editor is in shows nothing with it at present.</summary>
    bool isForbidden;
    Action? forbidden;

    public static GlyphoraEditable? ActiveEditor { get; private set; }

    public bool IsActive => ReferenceEquals(ActiveEditor, editor);

    /// <summary>The platform hasn't let go yet.</summary>
    public bool IsEnding { get; private set; }

    /// <summary>Another one each time that editing begins.</summary>
    public int Session { get; private set; }

    public bool IsKeyboardWanted { get; private set; }

    /// <summary>Begins as soon as the editor that is active now has ended.</summary>
    public void Begin(bool showKeyboard)
    {
        if (isForbidden) return;
        if (IsActive && !IsEnding)
        {
            IsKeyboardWanted |= showKeyboard;
            editor.RequestEditingSession(showKeyboard);
        }
        else if (IsActive || endingDepth > 0) next = (editor, showKeyboard);
        else if (!editor.CanBeEdited) return;
        else if (ActiveEditor is { } current)
        {
            next = (editor, showKeyboard);
            current.Deactivate();
        }
        else BeginNow(showKeyboard);
    }

    /// <summary>Has the platform let go of the editor.</summary>
    public void End()
    {
        if (!IsActive || IsEnding) return;
        (IsEnding, reason) = (true, nextReason);
        var steps = new Cleanup(editor);
        endingDepth++;
        if (GlyphoraEditable.EditingSessionReleaseRequested is not { } release || !steps.Run(() => release(editor, CompleteEnd))) steps.Run(CompleteEnd);
        endingDepth--;
        steps.Run(BeginNext);
        steps.Finish();
    }

    /// <summary>Ends, and doesn't begin again before <see cref="Allow"/>. Calls back when all that was typed is in the text.</summary>
    public void Forbid(Action completion)
    {
        isForbidden = true;
        CancelNext();
        if (!IsActive)
        {
            editor.RequestCompositionCommit(completion);
            return;
        }
        forbidden += completion;
        End();
    }

    public void Allow() => isForbidden = false;

    /// <summary>Ends for good, without waiting for the platform.</summary>
    public void Abort()
    {
        CancelNext();
        if (!IsActive) return;
        var steps = new Cleanup(editor);
        steps.Run(() => GlyphoraEditable.EditingSessionAbortRequested?.Invoke(editor));
        IsEnding = IsActive;
        steps.Run(CompleteEnd);
        steps.Finish();
    }

    /// <summary>If the turn ends in the course of a call, this is why.</summary>
    public void EndWithReason(EditingEndReason why, Action dispatch)
    {
        (var previous, nextReason) = (nextReason, why);
        try
        {
            dispatch();
        }
        finally
        {
            nextReason = previous;
        }
    }

    /// <summary>Gives up the slot of those who wait.</summary>
    public void CancelNext()
    {
        if (next.Editor == editor) next = default;
    }

    void BeginNow(bool showKeyboard)
    {
        (next, ActiveEditor, IsKeyboardWanted, reason) = (default, editor, showKeyboard, EditingEndReason.Dismissed);
        var session = ++Session;
        try
        {
            editor.ShowCaret();
            // Whatever is selected gets the keys too: the button that made a note would be pressed by each Enter in it.
            GlyphoraFocusable.SelectPressed(editor.Node);
            if (session != Session || !IsActive || IsEnding) return;
            editor.RequestEditingSession(showKeyboard);
            if (session == Session && IsActive && !IsEnding) editor.TellFocused();
        }
        catch
        {
            if (session == Session) Cleanup.Logged(End, editor);
            throw;
        }
    }

    /// <summary>The platform has let go. A second call does nothing.</summary>
    void CompleteEnd()
    {
        if (!IsEnding) return;
        (IsEnding, ActiveEditor) = (false, null);
        var steps = new Cleanup(editor);
        endingDepth++;
        editor.FinishEditing(steps, reason);
        steps.RunAll(ref forbidden);
        endingDepth--;
        steps.Run(BeginNext);
        steps.Finish();
    }

    static void BeginNext()
    {
        if (ActiveEditor is not null || endingDepth > 0) return;
        var (waiting, showKeyboard) = next;
        next = default;
        if (EngineObject.Exists(waiting)) waiting.Activate(showKeyboard);
    }
}
