using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Stands between those who want keys and text and the back ends that produce them. A session creates a reporter, opens it, and in the end
/// quiesces it; then it closes it, or lets the next epoch inherit it, so that a keyboard on the screen stays where it is. Back ends and
/// recipients call back in: after each call out, the state is read anew.
/// </summary>
public static partial class GlyphoraNativeInput
{
    sealed record FactoryEntry(Func<INativeInputBackend?> Create, int Priority);

    /// <summary>An epoch between its creation and its commit. A staged generation becomes the current one only with that.</summary>
    sealed record PendingEpoch(NativeInputReporter Reporter, FactoryEntry Factory, bool IsStaged)
    {
        public bool HasReachedBackend { get; set; }
    }

    /// <summary>The best first.</summary>
    static readonly List<FactoryEntry> factories = [];
    static readonly List<WeakReference<INativeInputBackend>> issuedBackends = [];

    static FactoryEntry? backendFactory;
    static NativeInputGeneration? backendGeneration;
    static NativeInputReporter? activeReporter;
    static PendingEpoch? pending;

    /// <summary>Set by a host whose back end is an <see cref="INativeFieldBackend"/>. A desktop has no such fields.</summary>
    public static bool PresentsNativeFields { get; set; }

    /// <summary>The back end that is being opened, or else the one that serves the active epoch.</summary>
    internal static INativeInputBackend? CommandBackend => (pending is { HasReachedBackend: true } ? pending.Reporter : activeReporter)?.Generation.Backend;

    /// <param name="factory">Makes a new back end each time, or declines with null. Registering it again changes its priority.</param>
    /// <param name="priority">Higher ones are asked first, and of equal ones the later.</param>
    public static void RegisterBackend(Func<INativeInputBackend?> factory, int priority)
    {
        ArgumentNullException.ThrowIfNull(factory);
        var entry = new FactoryEntry(factory, priority);
        factories.RemoveAll(other => other.Create == factory);
        var place = factories.FindIndex(other => other.Priority <= priority);
        factories.Insert(place < 0 ? factories.Count : place, entry);
        if (backendFactory?.Create == factory) backendFactory = entry;
    }

    /// <param name="sessionId">Counts from 1.</param>
    /// <param name="context">Answers the platform's questions about the text.</param>
    /// <param name="recipient">Gets the reports.</param>
    /// <param name="inherited">The quiesced epoch to take over.</param>
    internal static NativeInputReporter CreateReporter(int sessionId, ITextInputContext context, INativeInputRecipient recipient, NativeInputReporter? inherited)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(sessionId);
        ArgumentNullException.ThrowIfNull(context);
        ArgumentNullException.ThrowIfNull(recipient);
        if (pending is not null) throw new InvalidOperationException("Another input epoch is being opened.");
        if (inherited is not null)
        {
            ValidateCurrentReporter(inherited);
            if (!inherited.IsQuiesced) throw new InvalidOperationException("Only a quiesced input epoch can be inherited.");
        }
        else if (activeReporter is { IsClosed: false }) throw new InvalidOperationException("The current input epoch must be closed or inherited.");

        var (generation, factory) = inherited is null ? ResolveGeneration() : (inherited.Generation, backendFactory!);
        pending = new(new(sessionId, context, recipient, generation), factory, IsStaged: generation != backendGeneration);
        return pending.Reporter;
    }

    internal static void OpenInput(NativeInputReporter reporter, NativeInputOpenRequest request) => Open(reporter, epoch =>
    {
        epoch.HasReachedBackend = true;
        reporter.Generation.Backend.OpenInput(in request, reporter);
    });

    internal static void OpenNativeField(NativeInputReporter reporter, NativeFieldOpenRequest request) => Open(reporter, epoch =>
    {
        if (request.SessionId != reporter.SessionId) throw new ArgumentException("The native field request does not belong to the reporter.", nameof(request));
        ReachFieldBackend(epoch).OpenNativeField(in request, reporter);
    });

    internal static void FocusNativeField(int sessionId, NativeInputReporter reporter)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(sessionId);
        Open(reporter, epoch =>
        {
            if (sessionId != reporter.SessionId) throw new ArgumentException("The session identifier does not belong to the reporter.", nameof(sessionId));
            ReachFieldBackend(epoch).FocusNativeField(sessionId, reporter);
        });
    }

    internal static void ReconcileNativeField(int sessionId, int sourceNativeRevision, int authorityRevision, string? text, int selectionStart, int selectionEnd) =>
        NativeFieldBackendOf(sessionId).ReconcileNativeField(sessionId, sourceNativeRevision, authorityRevision, text, selectionStart, selectionEnd);

    internal static void UpdateNativeField(in NativeFieldUpdateRequest request) => NativeFieldBackendOf(request.SessionId).UpdateNativeField(in request);

    /// <summary>Asks the back end to stop. When it has, the epoch can be closed or inherited, and <paramref name="completion"/> runs.</summary>
    internal static void QuiesceInput(NativeInputReporter reporter, NativeCompositionDisposition disposition, Action completion)
    {
        ArgumentNullException.ThrowIfNull(reporter);
        ArgumentNullException.ThrowIfNull(completion);
        if ((uint)disposition > (uint)NativeCompositionDisposition.Cancel) throw new ArgumentOutOfRangeException(nameof(disposition));
        ValidateCurrentReporter(reporter);
        var token = reporter.BeginQuiescence();
        AbortOnFailure(reporter, () => reporter.Generation.Backend.QuiesceInput(reporter, disposition, () =>
        {
            reporter.CompleteQuiescence(token);
            completion();
        }));
    }

    /// <summary>Ends a quiesced epoch. The back end stays for the next one.</summary>
    internal static void CloseInput(NativeInputReporter reporter)
    {
        ArgumentNullException.ThrowIfNull(reporter);
        ValidateCurrentReporter(reporter);
        if (!reporter.IsQuiesced) throw new InvalidOperationException("Graceful close requires a completed quiescence barrier.");
        AbortOnFailure(reporter, () => reporter.Generation.Backend.CloseInput(reporter));
        reporter.Close();
        if (activeReporter == reporter) activeReporter = null;
    }

    /// <summary>Ends the active or the pending epoch at once. A back end that fails even at this is given up.</summary>
    internal static void AbortInput(NativeInputReporter reporter)
    {
        ArgumentNullException.ThrowIfNull(reporter);
        var epoch = pending?.Reporter == reporter ? pending : null;
        if (epoch is null && reporter != activeReporter) throw NotBound();

        var (generation, cleanup) = (reporter.Generation, new Cleanup());
        reporter.Close();
        var hasFailed = epoch is not { HasReachedBackend: false } && !cleanup.Run(() => generation.Backend.AbortInput(reporter));
        if (activeReporter == reporter) activeReporter = null;
        if (pending?.Reporter == reporter) pending = null;
        if (hasFailed && generation == backendGeneration) cleanup.Run(DetachCurrentGeneration()!.Dispose);
        if (epoch is { IsStaged: true }) cleanup.Run(generation.Dispose);
        cleanup.Finish();
    }

    /// <summary>Ends every epoch and back end. The factories stay registered.</summary>
    internal static void Shutdown()
    {
        var (epoch, cleanup) = (pending, new Cleanup());
        pending = null;
        epoch?.Reporter.Close();
        var current = DetachCurrentGeneration();
        if (epoch is { HasReachedBackend: true }) cleanup.Run(() => epoch.Reporter.Generation.Backend.AbortInput(epoch.Reporter));
        if (epoch is { IsStaged: true }) cleanup.Run(epoch.Reporter.Generation.Dispose);
        if (current is not null) cleanup.Run(current.Dispose);
        cleanup.Finish();
    }

    /// <summary>A new game knows no back ends.</summary>
    internal static void Reset()
    {
        factories.Clear();
        PresentsNativeFields = false;
        Shutdown();
    }

    /// <summary>For a back end that caught an exception in a call from its platform.</summary>
    public static void HandleCallbackException(NativeInputReporter? source, Exception error)
    {
        Log.Exception(error);
        if (source is { IsClosed: false }) Cleanup.Logged(() => source.Recipient.ReceiveFault(source));
    }

    /// <summary>Only factories ahead of the current one are asked: its back end serves on until a better one is to be had.</summary>
    static (NativeInputGeneration, FactoryEntry) ResolveGeneration()
    {
        foreach (var factory in factories.TakeWhile(factory => factory != backendFactory).ToArray())
        {
            if (factory.Create() is not { } backend) continue;
            ValidateFreshBackend(backend);
            return (new(backend), factory);
        }
        return backendGeneration is null
            ? throw new InvalidOperationException("No registered native input backend accepted the current environment.")
            : (backendGeneration, backendFactory!);
    }

    static void ValidateFreshBackend(INativeInputBackend backend)
    {
        issuedBackends.RemoveAll(static issued => !issued.TryGetTarget(out _));
        if (issuedBackends.Exists(issued => issued.TryGetTarget(out var known) && known == backend))
            throw new InvalidOperationException("A backend factory returned an instance that the facade already owns or disposed.");
        issuedBackends.Add(new(backend));
    }

    /// <summary>Commits the pending epoch, or fails it. A back end whose opening throws must leave nothing open: it isn't told.</summary>
    static void Open(NativeInputReporter reporter, Action<PendingEpoch> open)
    {
        var epoch = ValidatePendingReporter(reporter);
        try
        {
            open(epoch);
            ValidatePendingReporter(reporter);
        }
        catch
        {
            if (pending?.Reporter == reporter)
            {
                reporter.Close();
                pending = null;
                if (epoch.IsStaged) Cleanup.Logged(reporter.Generation.Dispose);
            }
            throw;
        }

        var replaced = epoch.IsStaged ? backendGeneration : null;
        if (epoch.IsStaged) (backendGeneration, backendFactory) = (reporter.Generation, epoch.Factory);
        activeReporter?.Close();
        (activeReporter, pending) = (reporter, null);
        if (replaced is not null) Cleanup.Logged(replaced.Dispose);
    }

    static INativeFieldBackend ReachFieldBackend(PendingEpoch epoch)
    {
        var backend = epoch.Reporter.Generation.Backend;
        if (backend is not INativeFieldBackend fields)
            throw new NotSupportedException($"{backend.GetType().FullName} does not support native field presentation.");
        epoch.HasReachedBackend = true;
        return fields;
    }

    static INativeFieldBackend NativeFieldBackendOf(int sessionId) =>
        GetSessionBackend(sessionId) as INativeFieldBackend ?? throw new InvalidOperationException("The active input backend does not support native fields.");

    static INativeInputBackend GetSessionBackend(int sessionId)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(sessionId);
        if (pending is { HasReachedBackend: true } && pending.Reporter.SessionId == sessionId) return pending.Reporter.Generation.Backend;
        if (activeReporter?.SessionId == sessionId) return activeReporter.Generation.Backend;
        throw new InvalidOperationException("The session is not bound to the active input epoch.");
    }

    static void AbortOnFailure(NativeInputReporter reporter, Action call)
    {
        try
        {
            call();
        }
        catch
        {
            if (!reporter.IsClosed) Cleanup.Logged(() => AbortInput(reporter));
            throw;
        }
    }

    static NativeInputGeneration? DetachCurrentGeneration()
    {
        var generation = backendGeneration;
        activeReporter?.Close();
        (activeReporter, backendGeneration, backendFactory) = (null, null, null);
        (KeyboardArea, IsKeyboardVisible) = (default, false);
        return generation;
    }

    static PendingEpoch ValidatePendingReporter(NativeInputReporter reporter)
    {
        ArgumentNullException.ThrowIfNull(reporter);
        return pending?.Reporter == reporter && reporter.Generation.IsAlive
            ? pending
            : throw new InvalidOperationException("The reporter is not the pending input epoch.");
    }

    static void ValidateCurrentReporter(NativeInputReporter reporter)
    {
        if (reporter != activeReporter || reporter.Generation != backendGeneration || !reporter.Generation.IsAlive) throw NotBound();
    }

    static InvalidOperationException NotBound() => new("The reporter is not bound to the active backend generation.");
}
