using Zarnock.Engine;

namespace Halvane;

// What changes the signals of ranges, and the clocks that rules play by.
partial class GlyphoraRanges
{
    /// <summary>Replaced as a whole: whoever hears of what a rule changes may end others, in the middle of a walk.</summary>
    RangeRuleInstance[] ticking = [];
    bool frameSubscribed;

    /// <summary>Rules come into effect and out of it at once, also those that are on their way.</summary>
    public bool PrefersReducedMotion
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            for (var i = 0; value && i < ticking.Length; i++) ticking[i].CompleteForReducedMotion();
            RefreshTickSubscription();
        }
    }

    /// <summary>Sends a signal to rules that look at the whole range. The range need not be in the text yet.</summary>
    public void SetSignal<T>(RangeIdentity entity, RangeSignal<T> signal, T value)
    {
        var range = Checked(entity);
        if (range.signals.Set(signal, value)) range.Evaluate(default);
    }

    /// <summary>Sends a signal to rules that look at each piece of a range.</summary>
    public void SetSignal<T>(RangeIdentity entity, RangeSegmentId segment, RangeSignal<T> signal, T value)
    {
        var range = Checked(entity);
        if (!segment.IsValid) throw new ArgumentException("Segment identity is invalid.", nameof(segment));
        if (!range.SignalsOf(segment).Set(signal, value)) return;
        range.RecomputeBuiltIns();
        range.Evaluate(segment);
    }

    public void SetSignal<T>(RangeChannel channel, RangeSignal<T> signal, T value)
    {
        if (!EngineObject.Exists(channel)) throw new ArgumentNullException(nameof(channel));
        SetSignalWhere(
            range => range.instances.Count > 0 ? range.instances.Exists(instance => instance.RepresentativeRange.Channel == channel) : range.channel == channel,
            signal, value);
    }

    public void SetSignalForAll<T>(RangeSignal<T> signal, T value) => SetSignalWhere(_ => true, signal, value);

    void SetSignalWhere<T>(Predicate<Entity> isMeant, RangeSignal<T> signal, T value)
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        ArgumentNullException.ThrowIfNull(signal);
        foreach (var (identity, range) in entities.ToArray())
            if ((range.instances.Count > 0 || bereft.Contains(identity)) && isMeant(range)) SetSignal(identity, signal, value);
    }

    Entity Checked(RangeIdentity entity)
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        return entity.IsValid ? EntityOf(entity) : throw new ArgumentException("Entity identity is invalid.", nameof(entity));
    }

    void OnInteraction(RangeInteraction interaction)
    {
        // Ranges without rules need no signals, and those that have left the text must get none again.
        if (!entities.TryGetValue(interaction.Entity, out var entity)) return;
        var segment = interaction.HitSegment.Id;
        var changesSignals = Note(interaction, entity.SignalsOf(segment));
        if (interaction is { Kind: RangeInteractionKind.StateChanged, Signal: RangeInteractionSignal.Focused, SignalValue: false })
        {
            // The piece that got the focus may be gone, or no longer the first.
            entity.Blur();
            segment = default;
        }
        if (changesSignals) entity.RecomputeBuiltIns();
        entity.Evaluate(segment, interaction, interaction.Kind switch
        {
            RangeInteractionKind.Activated => RangeRuleEvent.Activated,
            RangeInteractionKind.ContextRequested => RangeRuleEvent.ContextRequested,
            _ => RangeRuleEvent.None,
        }, changesSignals);
    }

    /// <summary>False for an interaction that has nothing to say about signals.</summary>
    static bool Note(RangeInteraction interaction, RangeSignalState signals)
    {
        switch (interaction.Kind)
        {
            case RangeInteractionKind.Gesture:
                signals.Set(RangeSignals.DragProgress, interaction.Progress);
                return true;
            case RangeInteractionKind.LongPressProgress:
                signals.Set(RangeSignals.LongPressProgress, interaction.Progress);
                return true;
            case RangeInteractionKind.Released or RangeInteractionKind.Canceled:
                signals.longPressProgress = signals.dragProgress = 0;
                return true;
            case RangeInteractionKind.StateChanged:
                // The pointer may be released over another piece of the range.
                if (interaction is { Signal: RangeInteractionSignal.Pressed, SignalValue: false }) signals.longPressProgress = signals.dragProgress = 0;
                signals.Set(interaction.Signal switch
                {
                    RangeInteractionSignal.Hovered => RangeSignals.Hovered,
                    RangeInteractionSignal.Pressed => RangeSignals.Pressed,
                    RangeInteractionSignal.Focused => RangeSignals.Focused,
                    RangeInteractionSignal.Disabled => RangeSignals.Disabled,
                    _ => throw new ArgumentOutOfRangeException(nameof(interaction)),
                }, interaction.SignalValue);
                return true;
            default:
                return false;
        }
    }

    /// <summary>Moves the rules that play by <see cref="PlaybackClock.Manual"/>.</summary>
    public void AdvanceManual(float deltaTime)
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        var rules = ticking;
        for (var i = rules.Length - 1; i >= 0; i--)
            if (rules[i].UsesManualClock) rules[i].Tick(deltaTime, PlaybackClock.Manual);
        RefreshTickSubscription();
    }

    void OnFrameUpdated()
    {
        var rules = ticking;
        for (var i = rules.Length - 1; i >= 0; i--)
            if (rules[i] is { UsesFrameClock: true, IsJustStarted: false, TransitionClock: var clock })
                rules[i].Tick(PlaybackTime.Delta(PlaybackTime.Source(clock)), clock);
        RefreshTickSubscription();
    }

    internal void RequestTick(RangeRuleInstance instance)
    {
        if (!ticking.Contains(instance)) ticking = [.. ticking, instance];
        RefreshTickSubscription();
    }

    /// <summary>A text whose rules rest costs nothing in a frame.</summary>
    internal void RefreshTickSubscription()
    {
        if (Array.Exists(ticking, static instance => !NeedsTick(instance))) ticking = Array.FindAll(ticking, NeedsTick);
        var isNeeded = Array.Exists(ticking, static instance => instance.UsesFrameClock);
        if (isNeeded == frameSubscribed) return;
        frameSubscribed = isNeeded;
        if (isNeeded) Text.FrameUpdated += OnFrameUpdated;
        else Text.FrameUpdated -= OnFrameUpdated;

        static bool NeedsTick(RangeRuleInstance instance) => instance.UsesFrameClock || instance.UsesManualClock;
    }
}
