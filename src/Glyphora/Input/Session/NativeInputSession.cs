namespace Halvane;

/// <summary>
/// Connects the one active editor with the platform's keyboard and input method. Editors, back ends and completions all call back in: whatever
/// goes on after a call out first looks whether the session is still the one it began with.
/// </summary>
static partial class NativeInputSession
{
    /// <summary>While <see cref="Waiting"/>, the key input session is about to hand over its producer.</summary>
    enum InputProducerState { Closed, Waiting, Opening, Open, Quiescing, Quiesced }

    /// <summary>What follows a barrier: the end of the session, or a new producer that inherits the old one.</summary>
    enum QuiescencePurpose { None, Release, Resume }

    /// <summary>Holds the editor and all that is known of it. Null without a session.</summary>
    static EditableInputContext? context;
    static NativeFieldReplicaSession? replica;
    static NativeInputReporter? reporter;

    /// <summary>A quiesced epoch of the key input session, or of the editor before, that waits to be inherited.</summary>
    static NativeInputReporter? transferredReporter;

    static InputProducerState producerState;
    static QuiescencePurpose quiescencePurpose;
    static Action? releaseCompletion, compositionCommitCompletion;
    static Action<NativeInputReporter?>? producerAcquisition, keyProducerRequest;
    static int nextInputSessionId;
    static bool resetting;

    static GlyphoraEditable? Editor => context?.Target;

    public static void Initialize()
    {
        Reset();
        resetting = false;
        GlyphoraEditable.EditingSessionRequested -= Request;
        GlyphoraEditable.EditingSessionRequested += Request;
        GlyphoraEditable.EditingSessionReleaseRequested = Release;
        GlyphoraEditable.EditingSessionAbortRequested = Abort;
        GlyphoraEditable.CompositionCommitRequested = CommitComposition;
        GlyphoraNativeInput.KeyboardVisibilityChanged -= OnKeyboardVisibilityChanged;
        GlyphoraNativeInput.KeyboardVisibilityChanged += OnKeyboardVisibilityChanged;
    }

    /// <summary>Ends everything, and refuses editors until <see cref="Initialize"/>.</summary>
    public static void Reset()
    {
        resetting = true;
        NativeKeyInputSession.SupersedePendingAcquisition();
        keyProducerRequest = null;
        var cleanup = new Cleanup(Editor);
        ForceReleaseAndDeactivate(cleanup);
        cleanup.Finish();
    }

    /// <summary>For this session and the one for keys alone.</summary>
    public static int AllocateInputSessionId() => nextInputSessionId == int.MaxValue
        ? throw new InvalidOperationException("The native input session identifier space is exhausted.")
        : ++nextInputSessionId;

    /// <summary>The key input session wants the producer. An editor is asked to let go of it first.</summary>
    public static void RequestKeyProducer(Action<NativeInputReporter?> completion)
    {
        ArgumentNullException.ThrowIfNull(completion);
        if (keyProducerRequest is not null && keyProducerRequest != completion) throw new InvalidOperationException("Another key input producer request is pending.");
        if (Editor is not { } editor)
        {
            completion(Take(ref transferredReporter));
            return;
        }
        keyProducerRequest = completion;
        try
        {
            editor.Deactivate();
        }
        catch
        {
            CancelKeyProducerRequest(completion);
            throw;
        }
    }

    public static void CancelKeyProducerRequest(Action<NativeInputReporter?> completion)
    {
        if (keyProducerRequest == completion) keyProducerRequest = null;
    }

    public static void CloseProducer(NativeInputReporter? source)
    {
        if (source is not { IsClosed: false }) return;
        try
        {
            GlyphoraNativeInput.CloseInput(source);
        }
        catch
        {
            Cleanup.Logged(() => AbortProducer(source));
            throw;
        }
    }

    public static void AbortProducer(NativeInputReporter? source)
    {
        if (source is { IsClosed: false }) GlyphoraNativeInput.AbortInput(source);
    }

    /// <returns>False when the producer isn't this session's.</returns>
    public static bool HandleProducerFault(NativeInputReporter source)
    {
        if (source != reporter && source != transferredReporter) return false;
        if (Editor is { } editor) CleanupFailedSession(editor);
        else Cleanup.Logged(ForceReleaseCurrent);
        return true;
    }

    public static void HandleReplicaFault(GlyphoraEditable target, int sessionId)
    {
        if (target == Editor && replica?.SessionId == sessionId) CleanupFailedSession(target);
        else target.Deactivate();
    }

    /// <summary>The editor before this one has been released by then.</summary>
    static void Request(GlyphoraEditable target, bool showKeyboard)
    {
        ArgumentNullException.ThrowIfNull(target);
        if (resetting) target.Deactivate();
        else if (target != Editor) Begin(target, showKeyboard);
        else if (showKeyboard) EndOnFailure(target, Refocus);
    }

    static void Begin(GlyphoraEditable target, bool showKeyboard)
    {
        NativeKeyInputSession.SupersedePendingAcquisition();
        var session = context = new(target, AllocateInputSessionId()) { KeyboardRequested = showKeyboard };
        producerState = InputProducerState.Waiting;
        target.FrameTicked += Tick;
        target.CompositionStateTransitioning += OnCompositionStateChanged;
        target.InputSessionConfigurationChanged += session.InvalidateConfiguration;
        target.InputGeometryChanged += session.Geometry.Invalidate;
        ReleaseOnFailure(session, () =>
        {
            GlyphoraNativeInput.SetImeEnabled(true, target.SecureInput);
            NativeKeyInputSession.TransferToEditable(producerAcquisition = source => ContinueRequest(session, source));
        });
    }

    static void ContinueRequest(EditableInputContext session, NativeInputReporter? source)
    {
        producerAcquisition = null;
        if (session != context || producerState is not InputProducerState.Waiting)
        {
            CloseProducer(source);
            return;
        }
        if (source is not null && (transferredReporter ??= source) != source)
        {
            CloseProducer(source);
            throw new InvalidOperationException("Two quiesced input producers cannot be inherited by one editing session.");
        }
        producerState = InputProducerState.Closed;
        if (releaseCompletion is not null) CompleteRelease();
        else ReleaseOnFailure(session, () => ConfigureAndOpen(session));
    }

    static void Release(GlyphoraEditable target, Action completion)
    {
        ArgumentNullException.ThrowIfNull(completion);
        if (target != Editor)
        {
            completion();
            return;
        }
        if (releaseCompletion is not null) throw new InvalidOperationException("An input session release is already pending.");
        releaseCompletion = completion;

        // A request or an opening that is under way finds the completion by itself.
        if (producerState is InputProducerState.Quiescing or InputProducerState.Quiesced) quiescencePurpose = QuiescencePurpose.Release;
        if (producerState is InputProducerState.Open) BeginQuiescence(QuiescencePurpose.Release, NativeCompositionDisposition.Commit);
        else if (IsAtRest) CompleteRelease();
    }

    /// <summary>The producer is kept for whoever the completion activates: the keyboard leaves only if that is nobody.</summary>
    static void CompleteRelease()
    {
        var (cleanup, session) = (new Cleanup(Editor), context);
        if (session is not null && !CompletePendingCompositionCommit(session, cleanup)) cleanup.Run(ForceReleaseCurrent);
        if (session != context)
        {
            cleanup.Finish();
            return;
        }

        var source = transferredReporter = reporter ?? transferredReporter;
        var completion = Take(ref releaseCompletion);
        ClearManagedSession();
        cleanup.Run(completion);
        if (context is null && Take(ref keyProducerRequest) is { } request) cleanup.Run(() => request(Take(ref transferredReporter)));
        if (context is null && source == transferredReporter) cleanup.Run(CloseTransferredProducer);
        cleanup.Finish();
    }

    static void CloseTransferredProducer()
    {
        var cleanup = new Cleanup();
        cleanup.Run(() => CloseProducer(Take(ref transferredReporter)));
        cleanup.Run(DisableIme);
        cleanup.Finish();
    }

    static void Abort(GlyphoraEditable target)
    {
        if (target == Editor) ForceReleaseCurrent();
    }

    static void CommitComposition(GlyphoraEditable target, Action completion)
    {
        ArgumentNullException.ThrowIfNull(completion);
        if (target != Editor)
        {
            completion();
            return;
        }
        if (compositionCommitCompletion is not null) throw new InvalidOperationException("A composition commit is already pending.");
        compositionCommitCompletion = completion;
        if (producerState is InputProducerState.Open) BeginQuiescence(QuiescencePurpose.Resume, NativeCompositionDisposition.Commit);
        else if (IsAtRest) CompleteCompositionResolution(context!);
    }

    /// <summary>There is no producer to wait for, and no action.</summary>
    static bool IsAtRest => producerState is InputProducerState.Closed || producerState is InputProducerState.Quiesced && pendingTransparentAction is null;

    /// <summary>Ends the session without a barrier. Nobody who waits for it is left waiting.</summary>
    static void ForceReleaseCurrent()
    {
        var cleanup = new Cleanup(Editor);
        var (acquisition, keyRequest) = (Take(ref producerAcquisition), Take(ref keyProducerRequest));
        var (committed, released) = (Take(ref compositionCommitCompletion), Take(ref releaseCompletion));
        if (acquisition is not null) cleanup.Run(() => NativeKeyInputSession.CancelTransferToEditable(acquisition));
        cleanup.Run(() => AbortProducer(reporter));
        cleanup.Run(() => AbortProducer(Take(ref transferredReporter)));
        ClearManagedSession();
        cleanup.Run(DisableIme);
        cleanup.Run(committed);
        cleanup.Run(released);
        cleanup.Run(() => keyRequest?.Invoke(null));
        cleanup.Finish();
    }

    static void ClearManagedSession()
    {
        if (Take(ref context) is { Target: var editor } session)
        {
            editor.FrameTicked -= Tick;
            editor.CompositionStateTransitioning -= OnCompositionStateChanged;
            editor.InputSessionConfigurationChanged -= session.InvalidateConfiguration;
            editor.InputGeometryChanged -= session.Geometry.Invalidate;
        }
        Take(ref replica)?.Detach();
        (reporter, producerState, quiescencePurpose) = (null, InputProducerState.Closed, QuiescencePurpose.None);
        (pendingTransparentAction, compositionInvalidated) = (null, false);
        pendingTransparentIntents.Clear();
    }

    static void ForceReleaseAndDeactivate(Cleanup cleanup)
    {
        var editor = Editor;
        cleanup.Run(ForceReleaseCurrent);
        cleanup.Run(() => editor?.Deactivate());
    }

    /// <summary>On the way out of a failure, which this doesn't hide.</summary>
    static void CleanupFailedSession(GlyphoraEditable target)
    {
        if (target == Editor) Cleanup.Logged(ForceReleaseCurrent, target);
        Cleanup.Logged(target.Deactivate, target);
    }

    static void EndOnFailure(GlyphoraEditable target, Action<EditableInputContext> step)
    {
        try
        {
            step(context!);
        }
        catch
        {
            CleanupFailedSession(target);
            throw;
        }
    }

    /// <summary>An editor whose request throws deactivates itself.</summary>
    static void ReleaseOnFailure(EditableInputContext session, Action step)
    {
        try
        {
            step();
        }
        catch
        {
            if (session == context || context is null) Cleanup.Logged(session == context ? ForceReleaseCurrent : CloseTransferredProducer, session.Target);
            throw;
        }
    }

    static bool IsCurrent(EditableInputContext session) => session == context && releaseCompletion is null && session.Target.IsActive;

    static void DisableIme() => GlyphoraNativeInput.SetImeEnabled(false);

    static T? Take<T>(ref T? slot) where T : class => Interlocked.Exchange(ref slot, null);
}
