/*
 * Applies each report to the current context's editor and then notes in its Text projection how
 * the platform's copy stands. A handler wraps its report in a closure; Submit runs it at once or
 * queues it, and Dispatch surrounds it with synchronizing, depth counting and cleanup on failure.
 * An action whose task is unfinished becomes pendingTransparentAction and needs an input barrier.
 * CompleteTransparentAction later clears it, drains the queue and finishes the barrier. All of
 * this shares static fields without a lock.
 */
using Zarnock.Engine;
using Zarnock.Engine.Input;
using Zarnock.Engine.UI;

namespace Halvane;

// From the platform to the editor. While an action of the editor is still running, as a paste that waits for the clipboard, the producer is
// stopped and what still arrives is kept in order.
partial class NativeInputSession
{
    /// <summary>A report that is waiting for its turn.</summary>
    public delegate void PendingTransparentIntent();

    static readonly Queue<PendingTransparentIntent> pendingTransparentIntents = new(4);
    /// <summary>
    /// While this is set, Submit and SubmitPlaces queue instead of running.
    /// </summary>
    static Task? pendingTransparentAction;

    /// <summary>How many reports are being applied, one inside the other.</summary>
    static int dispatchDepth;

    /// <summary>The editor has ended a composition that the platform still has. Until that is settled, its reports mean nothing.</summary>
    static bool compositionInvalidated;

    public static void OnKeyDown(NativeKeyCode key, NativeModifiers modifiers) => Submit(() => DispatchAction(editor => editor.HandleKeyDown(key, modifiers)));

    public static void OnEditorAction(string action) => Submit(() => DispatchAction(editor => ExecuteAction(editor, action, NativeModifiers.None)));

    public static void OnTextInput(string text) => Submit(() => DispatchTextInput(editor => editor.HandleTextInput(text)));

    public static void OnTextReplacement(int charStart, int charLength, string text) =>
        SubmitPlaces(() => DispatchTextInput(editor => editor.HandleTextInput(text, charStart, charLength)));

    public static void OnCompositionChanged(CompositionData data)
    {
        // The closure may run much later, so it works from a string and an array made now and not
        // from the data that was handed in.
        var (text, clauses, cursor) = (data.text.ToString(), data.clauses.ToArray(), data.cursorPosition);
        Submit(() => DispatchTextInput(editor =>
        {
            editor.HandleCompositionChanged(new(text, clauses, cursor));
            // If the editor isn't composing after this, DispatchTextInput restarts the platform's
            // text instead of recording it.
            return editor.IsComposing;
        }));
    }

    public static void OnDeleteBackward() => Submit(() => Dispatch(session =>
    {
        session.Target.HandleDeleteBack();
        // Unlike accepted text input, a deletion isn't taken as mirrored outright: that depends on
        // what the projection says after the editor has acted.
        session.Text.Record(mirrored: session.Text.IsRecorded);
    }));

    public static void OnCompositionEnded() => Submit(() => Dispatch(session =>
    {
        session.Target.HandleCompositionEnded();
        session.Text.Record(mirrored: session.Text.IsTextRecorded);
    }));

    public static void OnSelectionChanged(int start, int end) => SubmitPlaces(() => Dispatch(session =>
    {
        session.Target.HandleSelectionInput(start, end);
        // The editor gets the ends as reported, the projection a start and a length: 7 and 3
        // become start 3, length 4.
        session.Text.RecordSelection(Math.Min(start, end), Math.Abs(end - start));
    }));

    public static void ApplyFieldIntent(int sessionId, int nativeRevision, Action<NativeFieldReplicaSession> apply)
    {
        // Field intents bypass the queue and Dispatch. Without an active replica of this very
        // session they throw instead of being dropped.
        if (replica is not { IsActive: true } field || field.SessionId != sessionId) throw new InvalidOperationException("No native field replica accepts the callback.");
        // Raised so that OnCompositionStateChanged takes a composition that ends in here as the
        // platform's own doing and doesn't restart the text.
        dispatchDepth++;
        try
        {
            apply(field);
        }
        catch
        {
            Cleanup.Logged(() => field.Fault(nativeRevision));
            throw;
        }
        finally
        {
            dispatchDepth--;
        }
    }

    public static Task ExecuteAction(GlyphoraEditable target, string action, NativeModifiers modifiers)
    {
        switch (action)
        {
            case NativeEditorAction.Return:
                // Return is replayed as a key with its modifiers, and its task may still be
                // running. The other actions ignore the modifiers.
                return target.HandleKeyDown(NativeKeyCode.Return, modifiers);
            case NativeEditorAction.Done:
                target.Defocus();
                return Task.CompletedTask;
            case NativeEditorAction.Next or NativeEditorAction.Previous:
                // Without a Selectable or a neighbour nothing is selected, and the action still
                // counts as completed.
                target.GetComponent<Selectable>()?.FindNeighbour(action is NativeEditorAction.Next ? MoveDirection.Next : MoveDirection.Previous)?.Select();
                return Task.CompletedTask;
        }
        return target.ExecuteWithCompletion(action switch
        {
            NativeEditorAction.Submit => EditAction.Submit,
            NativeEditorAction.Cancel => EditAction.Cancel,
            NativeEditorAction.Copy => EditAction.Copy,
            NativeEditorAction.Cut => EditAction.Cut,
            NativeEditorAction.Paste => EditAction.Paste,
            NativeEditorAction.PastePlain => EditAction.PasteAsPlain,
            NativeEditorAction.Undo => EditAction.Undo,
            NativeEditorAction.Redo => EditAction.Redo,
            _ => throw new ArgumentOutOfRangeException(nameof(action), action, "The native field reported an unsupported editor action."),
        });
    }

    static void Submit(PendingTransparentIntent intent)
    {
        if (pendingTransparentAction is null) intent();
        else pendingTransparentIntents.Enqueue(intent);
    }

    /// <summary>For a report that names places: they are worth nothing when the text has changed before its turn.</summary>
    static void SubmitPlaces(PendingTransparentIntent intent)
    {
        // Taken when the report arrives, because its places refer to the text of that moment. If a
        // report ahead of it in the queue changes the text, the version is no longer current and
        // this one is dropped silently.
        var version = context?.Text.Version ?? 0;
        if (pendingTransparentAction is null) intent();
        else pendingTransparentIntents.Enqueue(() =>
        {
            // The queue is drained only while the draining session is still the context, so the
            // context isn't null here.
            if (context!.Text.IsCurrent(version)) intent();
        });
    }

    static void Dispatch(Action<EditableInputContext> apply)
    {
        // Without a session, or after an invalidated composition, the report is dropped without an
        // error.
        if (context is not { } session || compositionInvalidated) return;
        session.Text.Synchronize();
        // A counter and not a flag, since one report may set off another and the inner one must
        // not end the outer one's protection.
        dispatchDepth++;
        try
        {
            apply(session);
        }
        catch
        {
            // Uses the session that was captured at the start, because the failed report may
            // already have changed the context.
            CleanupFailedSession(session.Target);
            throw;
        }
        finally
        {
            dispatchDepth--;
        }
    }

    /// <param name="apply">Returns false when the editor took something else than the platform believes: that starts over then.</param>
    static void DispatchTextInput(Func<GlyphoraEditable, bool> apply) => Dispatch(session =>
    {
        if (apply(session.Target)) session.Text.Record(mirrored: true);
        else session.Text.Restart();
    });

    static void DispatchAction(Func<GlyphoraEditable, Task?> begin) => Dispatch(session =>
    {
        var operation = begin(session.Target) ?? throw new InvalidOperationException("An editor action returned no completion task.");
        if (operation.IsCompleted)
        {
            // Rethrows the error of a task that failed at once, so that Dispatch cleans up as for
            // any other report.
            operation.GetAwaiter().GetResult();
            session.Text.Record(mirrored: session.Text.IsRecorded);
            return;
        }

        // Registered before the context is compared, so a late error is still observed and logged
        // when the action has replaced its own session.
        operation.GetAwaiter().OnCompleted(() => CompleteTransparentAction(operation, session));
        if (session != context) return;
        pendingTransparentAction = operation;
        // A barrier that is already under way serves as well; only an open producer needs a new
        // one. Any other state throws, and Dispatch then cleans the session up.
        if (producerState is InputProducerState.Open) BeginQuiescence(QuiescencePurpose.Resume, NativeCompositionDisposition.Preserve);
        else if (producerState is not (InputProducerState.Quiescing or InputProducerState.Quiesced))
            throw new InvalidOperationException("The asynchronous editor action has no input barrier.");
    });

    static void CompleteTransparentAction(Task operation, EditableInputContext session)
    {
        // Remembered now, because the field is cleared below and a drained report may set it to
        // another task, while the catch still needs the first answer.
        var isAwaited = operation == pendingTransparentAction;
        try
        {
            // Comes before the check, so that the error of an action nobody waits for any more
            // reaches the log.
            operation.GetAwaiter().GetResult();
            if (!isAwaited) return;
            // Must be cleared before the loop, as MayGoOn is false while an action is pending.
            pendingTransparentAction = null;
            session.Text.Record(mirrored: session.Text.IsRecorded);

            // A report that starts another action leaves the rest to that one's completion.
            bool MayGoOn() => session == context && pendingTransparentAction is null;
            while (MayGoOn() && pendingTransparentIntents.TryDequeue(out var intent)) intent();
            // If the barrier hasn't completed yet, it isn't finished here.
            if (MayGoOn() && producerState is InputProducerState.Quiesced) FinishInputQuiescence(session);
        }
        catch (Exception error)
        {
            Log.Exception(error, session.Target);
            // An action left over from an earlier session is only logged: its failure must not
            // tear down the current one.
            if (isAwaited && session == context) CleanupFailedSession(session.Target);
        }
    }

    /// <summary>A composition that ends without the platform having said so must be taken from the platform as well.</summary>
    static void OnCompositionStateChanged(bool composing)
    {
        // A new composition makes the platform's reports count again.
        if (composing) compositionInvalidated = false;
        // At a depth above 0 the change comes from a report that is being applied, so the platform
        // needs no correction.
        if (composing || dispatchDepth > 0 || context is null) return;
        replica?.InvalidateNativeComposition();
        context.Text.Restart();
        compositionInvalidated = producerState is not InputProducerState.Closed;
        // Only an open producer gets a new barrier, and this one cancels the platform's
        // composition where the one for a pending action preserves it.
        if (producerState is InputProducerState.Open) BeginQuiescence(QuiescencePurpose.Resume, NativeCompositionDisposition.Cancel);
    }
}
