using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>
/// Gives the keys to one node that edits no text. There is one producer for this session and <see cref="NativeInputSession"/>: who has it
/// quiesces its epoch and hands it to the other, whose epoch inherits it.
/// </summary>
static class NativeKeyInputSession
{
    enum ProducerState { Closed, Opening, Open, Quiescing }

    static readonly KeyInputContext inputContext = new(static (key, modifiers) => keyDown?.Invoke(key, modifiers), HandleFault);

    static Node? owner;
    static Action<NativeKeyCode, NativeModifiers>? keyDown;
    static NativeInputReporter? reporter;
    static Action<NativeInputReporter?>? transferCompletion;
    static ProducerState state;
    static TickHandle pump;
    static int sessionId;
    static bool waitingForProducer, resetting;

    public static void Initialize()
    {
        Reset();
        resetting = false;
    }

    /// <summary>Takes no subscriptions until <see cref="Initialize"/>.</summary>
    public static void Reset()
    {
        resetting = true;
        WithdrawRequest();
        var open = reporter;
        (transferCompletion, keyDown) = (null, null);
        Settle();
        NativeInputSession.AbortProducer(open);
    }

    public static void Subscribe(Node target, Action<NativeKeyCode, NativeModifiers> handler)
    {
        if (!EngineObject.Exists(target)) throw new ArgumentNullException(nameof(target));
        ArgumentNullException.ThrowIfNull(handler);
        if (resetting) return;
        if (target != owner)
        {
            if (keyDown is not null) throw new InvalidOperationException($"Another node, \"{owner!.Name}\", still owns the key input session.");
            (owner, sessionId) = (target, NativeInputSession.AllocateInputSessionId());
        }
        keyDown -= handler;
        keyDown += handler;
        EnsureProducer();
    }

    /// <summary>The last handler takes the producer with it.</summary>
    public static void Unsubscribe(Node target, Action<NativeKeyCode, NativeModifiers> handler)
    {
        if (target != owner) return;
        keyDown -= handler;
        if (keyDown is not null) return;
        WithdrawRequest();
        if (state is ProducerState.Open) BeginQuiescence();
        else if (state is ProducerState.Closed) Settle();
    }

    /// <summary>Asks for a producer again after it was lost.</summary>
    public static void Ensure(Node target)
    {
        if (target == owner) EnsureProducer();
    }

    /// <summary>An editor has the focus now: it gets the quiesced epoch, or null, and the handlers are dropped.</summary>
    public static void TransferToEditable(Action<NativeInputReporter?> completion)
    {
        ArgumentNullException.ThrowIfNull(completion);
        if (transferCompletion is not null && transferCompletion != completion) throw new InvalidOperationException("Another input producer transfer is pending.");
        (keyDown, owner) = (null, null);
        if (state is ProducerState.Closed)
        {
            completion(null);
            return;
        }
        transferCompletion = completion;
        if (state is ProducerState.Open) BeginQuiescence();
    }

    public static void CancelTransferToEditable(Action<NativeInputReporter?> completion)
    {
        if (transferCompletion != completion) return;
        transferCompletion = null;
        if (keyDown is null && state is ProducerState.Open) BeginQuiescence();
    }

    /// <summary>Drops a request for the producer that has no answer yet, and the handlers that made it.</summary>
    public static void SupersedePendingAcquisition()
    {
        if (!waitingForProducer) return;
        WithdrawRequest();
        (keyDown, owner) = (null, null);
    }

    static void EnsureProducer()
    {
        if (state is not ProducerState.Closed || waitingForProducer || keyDown is null) return;
        waitingForProducer = true;
        try
        {
            NativeInputSession.RequestKeyProducer(AcceptProducer);
        }
        catch
        {
            waitingForProducer = false;
            throw;
        }
    }

    static void WithdrawRequest()
    {
        if (!waitingForProducer) return;
        waitingForProducer = false;
        NativeInputSession.CancelKeyProducerRequest(AcceptProducer);
    }

    static void AcceptProducer(NativeInputReporter? source)
    {
        var isWanted = waitingForProducer && keyDown is not null;
        waitingForProducer = false;
        if (isWanted) Open(source);
        else NativeInputSession.CloseProducer(source);
    }

    static void Open(NativeInputReporter? inherited)
    {
        NativeInputReporter? opened = null;
        (reporter, state) = (inherited, ProducerState.Opening);
        try
        {
            GlyphoraNativeInput.SetImeEnabled(false);
            reporter = opened = GlyphoraNativeInput.CreateReporter(sessionId, inputContext, inputContext, inherited);
            GlyphoraNativeInput.OpenInput(opened, default);
        }
        catch
        {
            Cleanup.Logged(() => NativeInputSession.AbortProducer(opened));
            Cleanup.Logged(() => NativeInputSession.CloseProducer(inherited));
            Settle();
            throw;
        }
        if (reporter != opened || state is not ProducerState.Opening) return;
        state = ProducerState.Open;
        // An editor asks for its input in each of its frames; here nobody else would.
        CoreLoop.Updating.Toggle(ref pump, GlyphoraNativeInput.FlushPendingInput, true);
        if (transferCompletion is not null || keyDown is null) BeginQuiescence();
    }

    static void BeginQuiescence()
    {
        var source = reporter!;
        state = ProducerState.Quiescing;
        try
        {
            GlyphoraNativeInput.QuiesceInput(source, NativeCompositionDisposition.Cancel, () => FinishQuiescence(source));
        }
        catch
        {
            if (reporter == source)
            {
                Settle();
                Cleanup.Logged(() => NativeInputSession.AbortProducer(source));
            }
            throw;
        }
    }

    /// <summary>Somebody may have subscribed while the barrier was pending.</summary>
    static void FinishQuiescence(NativeInputReporter source)
    {
        if (source != reporter || state is not ProducerState.Quiescing) return;
        var transfer = transferCompletion;
        transferCompletion = null;
        Settle();
        if (transfer is not null)
        {
            var cleanup = new Cleanup();
            cleanup.Run(() => transfer(source));
            cleanup.Run(EnsureProducer);
            cleanup.Finish();
        }
        else if (keyDown is not null) Open(source);
        else NativeInputSession.CloseProducer(source);
    }

    /// <summary>The handlers stay, without a producer until they ask for one.</summary>
    static void HandleFault(NativeInputReporter source)
    {
        if (NativeInputSession.HandleProducerFault(source)) return;
        var transfer = transferCompletion;
        transferCompletion = null;
        Settle();
        Cleanup.Logged(() => NativeInputSession.AbortProducer(source));
        Cleanup.Logged(() => transfer?.Invoke(null));
    }

    /// <summary>The session has no epoch any more.</summary>
    static void Settle()
    {
        (reporter, state) = (null, ProducerState.Closed);
        CoreLoop.Updating.Remove(ref pump);
        if (keyDown is null) owner = null;
    }
}
