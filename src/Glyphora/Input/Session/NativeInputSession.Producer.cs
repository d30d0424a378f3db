/*
 * Moves producerState through Opening, Open, Quiescing and Quiesced for the session in context.
 * Each FrameTicked runs Follow, which pushes text and geometry, or starts a barrier when the
 * configuration or the keyboard calls for another producer. BeginQuiescence stops the producer and
 * OnInputQuiesced takes the answer; quiescencePurpose then leads to a release or back to
 * ConfigureAndOpen, where the new reporter inherits the quiesced one. Calls out may end or replace
 * the session, so later steps compare it with context before they touch the shared fields.
 */
using Zarnock.Engine.Loop;

namespace Halvane;

// Opening a producer, stopping it at a barrier, and keeping it in step with the editor from frame to frame.
partial class NativeInputSession
{
    static double Now => GameHost.Current.Time.UnscaledNow;

    /// <summary>Before the platform's menu comes up, whose actions work on what the platform knows.</summary>
    public static void ProjectTextContextNow(GlyphoraEditable target)
    {
        // With a replica the text travels through SyncExternal instead.
        if (target == Editor && producerState is InputProducerState.Open && replica is null) context!.Text.Push();
    }

    static void Tick(float seconds)
    {
        if (Editor is { } editor) EndOnFailure(editor, Follow);
    }

    static void Follow(EditableInputContext session)
    {
        GlyphoraNativeInput.FlushPendingInput();
        // Waiting, Opening, Quiescing and Quiesced are left alone, since a completion carries
        // those on. Closed goes only as far as the replica.
        if (session != context || producerState is not (InputProducerState.Closed or InputProducerState.Open) || AnswerKeyboardLoss(session)) return;
        replica?.SyncExternal();
        if (session != context || producerState is not InputProducerState.Open) return;
        if (session.IsConfigurationDirty) RefreshConfiguration(session);
        if (IsCurrent(session) && producerState is InputProducerState.Open) PushState(session);
    }

    static void PushState(EditableInputContext session)
    {
        if (replica is null) session.Text.Push();
        session.Geometry.Push(visibleField: replica is not null);
    }

    static void RefreshConfiguration(EditableInputContext session)
    {
        // A producer at rest can be replaced at once. An open one has to pass a Resume barrier
        // first, and that ends in ConfigureAndOpen too.
        if (producerState is InputProducerState.Closed or InputProducerState.Quiesced) ConfigureAndOpen(session);
        else if (producerState is InputProducerState.Open && session.NeedsAnotherProducer())
            BeginQuiescence(QuiescencePurpose.Resume, NativeCompositionDisposition.Preserve);
    }

    static void ConfigureAndOpen(EditableInputContext session)
    {
        // Cleared before the capture, which calls into the editor: a change reported meanwhile
        // marks it again instead of being lost.
        session.IsConfigurationDirty = false;
        var configuration = ProducerConfiguration.Capture(session.Target, session.KeyboardRequested);
        configuration.Config?.Validate();
        if (session != context) return;
        // A release that came in during the capture finishes here. It clears context, so IsCurrent
        // below stops the opening.
        if (releaseCompletion is not null && IsAtRest) CompleteRelease();
        if (!IsCurrent(session) || !OpenProducer(session, configuration) || BeginFollowUpBarrier(session) || !IsCurrent(session)) return;
        // The new producer knows nothing of the text yet, so the next push is forced and earlier
        // versions no longer count.
        session.Text.Restart();
        PushState(session);
    }

    /// <returns>False when the session has moved on meanwhile.</returns>
    static bool OpenProducer(EditableInputContext session, ProducerConfiguration configuration)
    {
        // After a barrier the session inherits from its own reporter; on a first opening, from
        // what the key input session or the previous editor left, which may be null.
        var inherited = producerState is InputProducerState.Quiesced ? reporter : transferredReporter;
        // Without a replica the comparison is null == false, which is false, so a new field gets
        // opened.
        var keepsField = configuration.IsField && replica?.RequiresRecreation(configuration) == false;
        if (keepsField) replica!.Update(configuration);
        if (session != context) return false;

        // The first opening has no applied configuration and skips this, because Begin has already
        // enabled the input method with the editor's SecureInput.
        if (session.AppliedConfiguration is { } applied && applied.SecureInput != configuration.SecureInput)
        {
            // An input method asks only when it starts whether it may learn.
            DisableIme();
            GlyphoraNativeInput.SetImeEnabled(true, configuration.SecureInput);
        }
        session.AcceptsEditingReports = !configuration.IsField;
        producerState = InputProducerState.Opening;
        // Assigned before the platform opens anything, so that a fault reported during the opening
        // is recognised as this session's.
        var opened = reporter = GlyphoraNativeInput.CreateReporter(session.SessionId, session, session, inherited);
        try
        {
            if (keepsField) replica!.Focus(opened);
            else if (configuration.IsField)
            {
                if (replica is not null) session.Keyboard.ExpectHide();
                (replica ??= new(session.Target, session.SessionId)).Open(opened, configuration);
            }
            else GlyphoraNativeInput.OpenInput(opened, new(configuration.ShowKeyboard, configuration.Config, configuration.SecureInput, configuration.Shape.AcceptsNewlines));
        }
        catch when (session == context)
        {
            // The caller ends the session, and must find the producer that is still there.
            Cleanup.Logged(() => AbortProducer(opened), session.Target);
            reporter = inherited;
            throw;
        }
        // A callback during the opening may have ended the session or changed its state; what
        // follows would then overwrite the newer state.
        if (session != context || producerState is not InputProducerState.Opening) return false;

        // Detached only now, so a plain opening that throws still leaves the old replica in place
        // for the cleanup.
        if (!configuration.IsField) Take(ref replica)?.Detach();
        (transferredReporter, producerState, session.AppliedConfiguration) = (null, InputProducerState.Open, configuration);
        session.Keyboard.Requested(Now);
        session.Geometry.InvalidateProducer();
        return true;
    }

    /// <summary>Catches up with what was asked while the producer was opening.</summary>
    static bool BeginFollowUpBarrier(EditableInputContext session)
    {
        // Only one barrier can run, so the order is a ranking. Release comes first because
        // CompleteRelease also runs a waiting commit completion.
        if (releaseCompletion is not null) BeginQuiescence(QuiescencePurpose.Release, NativeCompositionDisposition.Commit);
        else if (compositionCommitCompletion is not null) BeginQuiescence(QuiescencePurpose.Resume, NativeCompositionDisposition.Commit);
        else if (compositionInvalidated) BeginQuiescence(QuiescencePurpose.Resume, NativeCompositionDisposition.Cancel);
        else if (session.NeedsAnotherProducer()) BeginQuiescence(QuiescencePurpose.Resume, NativeCompositionDisposition.Preserve);
        else return false;
        return true;
    }

    static void BeginQuiescence(QuiescencePurpose purpose, NativeCompositionDisposition disposition)
    {
        if (producerState is not InputProducerState.Open) throw new InvalidOperationException("The active input producer is not accepting input.");
        // Both are held locally, and the state is set before the call, because the answer may
        // arrive within it: OnInputQuiesced accepts only Quiescing.
        var (session, source) = (context!, reporter!);
        (quiescencePurpose, producerState) = (purpose, InputProducerState.Quiescing);
        try
        {
            GlyphoraNativeInput.QuiesceInput(source, disposition, () => OnInputQuiesced(source));
        }
        catch
        {
            // If reporter has changed, a nested step has already cleaned up or moved on, and the
            // newer producer must stay.
            if (source == reporter) CleanupFailedSession(session.Target);
            throw;
        }
    }

    static void OnInputQuiesced(NativeInputReporter source)
    {
        // Drops an answer that is repeated or belongs to a replaced producer.
        if (source != reporter || producerState is not InputProducerState.Quiescing) return;
        producerState = InputProducerState.Quiesced;
        if (pendingTransparentAction is null) FinishInputQuiescence(context!);
    }

    static void FinishInputQuiescence(EditableInputContext session)
    {
        // Read only now, since Release may have turned a Resume barrier into a Release. It is
        // reset before the steps below, as ConfigureAndOpen may begin another barrier with a
        // purpose of its own.
        var purpose = quiescencePurpose;
        quiescencePurpose = QuiescencePurpose.None;
        try
        {
            if (compositionInvalidated) ProjectContext(session);
            if (session != context) return;
            if (purpose is QuiescencePurpose.Resume) CompleteCompositionResolution(session);
            else if (purpose is QuiescencePurpose.Release) CompleteRelease();
            else throw new InvalidOperationException("The input producer reported an unrequested barrier.");
        }
        catch
        {
            if (session == context) CleanupFailedSession(session.Target);
            throw;
        }
    }

    static void CompleteCompositionResolution(EditableInputContext session)
    {
        var cleanup = new Cleanup(session.Target);
        if (!CompletePendingCompositionCommit(session, cleanup) || cleanup.HasFailed)
        {
            // This clears context, so the reopening below is skipped.
            if (session == context) ForceReleaseAndDeactivate(cleanup);
            cleanup.Finish();
        }
        // A commit can also arrive while the state is Closed; then only its completion runs and
        // nothing is opened here.
        if (session == context && producerState is InputProducerState.Quiesced) EndOnFailure(session.Target, ConfigureAndOpen);
    }

    /// <returns>False when the platform couldn't be told how the text stands now.</returns>
    static bool CompletePendingCompositionCommit(EditableInputContext session, Cleanup cleanup)
    {
        // Runs before the projection, so that the platform is told of the text as the completion
        // leaves it. A session that ended meanwhile, or one without a reporter, has nobody to tell
        // and counts as success.
        cleanup.Run(Take(ref compositionCommitCompletion));
        return session != context || reporter is null || cleanup.Run(() => ProjectContext(session));
    }

    static void ProjectContext(EditableInputContext session)
    {
        compositionInvalidated = false;
        session.Text.Restart();
        if (replica is null) session.Text.Push();
        else replica.SyncExternal();
    }

    static void OnKeyboardVisibilityChanged(bool visible)
    {
        if (visible) context?.Keyboard.Shown(Now);
        else if (context is { KeyboardRequested: true }) context.Keyboard.Hidden(Now);
    }

    /// <summary>The editor that has the session asks for the keyboard again.</summary>
    static void Refocus(EditableInputContext session)
    {
        var wasRequested = session.KeyboardRequested;
        session.KeyboardRequested = true;
        // Opens anew if the keyboard wasn't requested before, or the producer is out of date, not
        // open or surely without its keyboard. A loss still unconfirmed is only noted, and
        // AnswerKeyboardLoss acts on it once confirmed.
        if (!wasRequested || session.IsConfigurationDirty || producerState is not InputProducerState.Open || session.Keyboard.IsLossConfirmed(Now))
            RepresentKeyboard(session);
        else if (session.Keyboard.IsLost) session.Keyboard.RefocusPending = true;
    }

    /// <summary>A producer asks for the keyboard when it opens.</summary>
    static void RepresentKeyboard(EditableInputContext session)
    {
        (session.Keyboard.RefocusPending, session.IsConfigurationDirty) = (false, true);
        if (producerState is InputProducerState.Open) BeginQuiescence(QuiescencePurpose.Resume, NativeCompositionDisposition.Preserve);
    }

    /// <summary>Who closes the keyboard of a native field has finished with it. Any other editor can be typed into without one.</summary>
    /// <returns>Whether something was done about it.</returns>
    static bool AnswerKeyboardLoss(EditableInputContext session)
    {
        var (keyboard, isOpen) = (session.Keyboard, producerState is InputProducerState.Open);
        if (!keyboard.IsLossConfirmed(Now)) return false;
        // A pending refocus reopens for either kind of editor, the second chance only for a native
        // field. Without a replica the loss is otherwise ignored, and Follow goes on with its
        // frame.
        if (isOpen && (keyboard.RefocusPending || replica is not null && keyboard.TryTakeSecondChance())) RepresentKeyboard(session);
        else if (replica is null) return false;
        else
        {
            // Forgotten before Defocus, which may call back in, so that one loss isn't answered
            // twice.
            keyboard.Forget();
            session.Target.Defocus();
        }
        return true;
    }
}
