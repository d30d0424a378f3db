namespace Halvane;

/// <summary>
/// Finds ranges of a text: by its markup, at fixed places, or where code says. It belongs to one text at a time, which asks it for its ranges at
/// each parse and is told when they changed. A source may consist of others.
/// </summary>
[StateHierarchy]
public abstract partial class RangeSource
{
    static long lastRuntimeId;

    private protected readonly Lock gate = new();

    readonly Dictionary<RangeId, RangeSegmentId> primarySegmentIds = [];
    readonly List<RangeSource> connectedChildren = [];
    long runtimeId;
    long nextRangeId;
    int nextSegmentId;
    TextSnapshot snapshot;

    object? boundOwner;
    Action? ownerCallback;
    SynchronizationContext? boundContext;
    Func<TextSnapshot>? snapshotProvider;
    int bindingCount;
    int bindingGeneration;

    /// <summary>Raised after every change that reached the text, on its thread.</summary>
    public event Action? Changed;

    /// <summary>The source's name in messages and tools.</summary>
    public virtual string? Identity => GetType().FullName;

    public virtual IReadOnlyList<RangeSource?>? Children => null;

    public RangeSourceId RuntimeId
    {
        get
        {
            if (Interlocked.Read(ref runtimeId) == 0) Interlocked.CompareExchange(ref runtimeId, Interlocked.Increment(ref lastRuntimeId), 0);
            return new((ulong)Interlocked.Read(ref runtimeId));
        }
    }

    /// <summary>The text that the ranges refer to; invalid as long as there is none.</summary>
    public TextSnapshot Snapshot
    {
        get
        {
            Func<TextSnapshot>? provider;
            lock (gate)
            {
                if (snapshot.IsValid) return snapshot;
                provider = snapshotProvider;
            }
            // The text answers by giving its snapshot to all its sources, this one among them.
            provider?.Invoke();
            lock (gate) return snapshot;
        }
    }

    internal IRangeSourceChangeSink? ChangeSink { get; private set; }

    /// <summary>The source that this one is a part of.</summary>
    internal RangeSource? AttachmentParent { get; private set; }

    /// <summary>Writes the source's ranges in this text.</summary>
    protected internal virtual void CollectRanges(TextSnapshot current, RangeMatchWriter writer) { }

    /// <summary>The text changed. Runs while the source is locked: wait for no other thread here.</summary>
    protected virtual void OnSnapshotChanged(TextSnapshot previous, TextSnapshot current) { }

    /// <summary>Call it when the source's ranges are other ones now.</summary>
    protected void NotifyChanged()
    {
        Action? callback;
        SynchronizationContext? context;
        IRangeSourceChangeSink? sink;
        int generation;
        lock (gate) (callback, context, sink, generation) = (ownerCallback, boundContext, ChangeSink, bindingGeneration);

        if (context is null || context == SynchronizationContext.Current) Deliver();
        else context.Post(static deliver => ((Action)deliver!)(), (Action)Deliver);

        void Deliver()
        {
            lock (gate)
            {
                if (generation != bindingGeneration) callback = null;
                if (sink != ChangeSink) sink = null;
            }
            callback?.Invoke();
            sink?.MarkRangeSourceChanged(this);
            Changed?.Invoke();
        }
    }

    /// <summary>Call it when the source consists of other ones now.</summary>
    protected void NotifyStructureChanged()
    {
        ValidateGraph(this);
        ReconcileChildren(bindNew: true);
        NotifyChanged();
    }

    internal void Collect(TextSnapshot current, List<RangeSourceMatch> output) => CollectRanges(current, new(this, current, output));

    internal void SetSnapshot(TextSnapshot value)
    {
        if (!value.IsValid) throw new ArgumentException("Text snapshot is invalid.", nameof(value));
        lock (gate)
        {
            if (snapshot.Revision == value.Revision) return;
            var previous = snapshot;
            snapshot = value;
            OnSnapshotChanged(previous, value);
        }
    }
}
