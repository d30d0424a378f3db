/*
 * Runs one rule on one range or segment. Evaluate compares the selector's answer with the last one
 * and calls the playback's Enter, Update or Exit; the playback answers through SetWeight,
 * TransitionTo, TriggerPulse or HoldOneFrame. Those go to the inner Playback, which hands weights
 * back through IPlaybackHost to the outputs, one for each parameter change. Outputs are bound on
 * demand by EnsureOutputs and dropped by ReleaseContributions. CancelLifetime ends the instance
 * for good.
 */
namespace Halvane;

/// <summary>A rule at work on one range, or one piece of it. It takes shares in parameters only while it is in effect.</summary>
public sealed class RangeRuleInstance : IPlaybackHost
{
    readonly GlyphoraRanges runtime;
    readonly List<IRangeRuleOutput> outputs = new(1);
    readonly List<InteractiveRange> targets = new(2);
    /// <summary>
    /// False until the selector has been asked once; gives the context its IsInitialEvaluation.
    /// </summary>
    bool selectorEvaluated;
    int startFrame;
    /// <summary>
    /// Keeps the weight and whatever is in progress. Its methods change it in place, so the field
    /// must not become readonly.
    /// </summary>
    Playback playback;

    internal RangeRuleInstance(
        GlyphoraRanges runtime, InteractiveModifierBase owner, RangeStateRule definition, RangeIdentity entity, RangeSegmentId segment, int declarationOrder) =>
        (this.runtime, Owner, Definition, Entity, Segment, DeclarationOrder) = (runtime, owner, definition, entity, segment, declarationOrder);

    public InteractiveModifierBase Owner { get; }
    public RangeStateRule Definition { get; }
    public RangeIdentity Entity { get; }

    /// <summary>Not valid for a rule that looks at whole ranges.</summary>
    public RangeSegmentId Segment { get; }

    /// <summary>The place among all rules of the text.</summary>
    public int DeclarationOrder { get; }

    public bool IsAlive { get; private set; } = true;
    public bool SelectorMatched { get; private set; }
    public bool Transitioning => playback.Transitioning;

    /// <summary>How far the rule is in effect, from 0 to 1.</summary>
    public float Weight { get => playback.Weight; set => SetWeight(value); }

    public int TargetCount => targets.Count;
    /// <summary>
    /// The first target stands for all; None when there are no targets.
    /// </summary>
    public InteractiveRange RepresentativeRange => targets is [var first, ..] ? first : InteractiveRange.None;

    /// <summary>Nobody has seen yet what it plays: a long press is noticed just before the frame's tick.</summary>
    internal bool IsJustStarted => startFrame == CoreLoop.Frame;

    internal bool UsesFrameClock => playback.UsesFrameClock;
    internal bool UsesManualClock => playback.UsesManualClock;
    internal PlaybackClock TransitionClock => playback.Clock;

    public InteractiveRange GetTarget(int index) => targets[index];

    /// <summary>What the rule gives a parameter, for code to set. The change must be named where the rule has several for the parameter.</summary>
    public OwnedParameter<TValue> GetParameter<TModifier, TValue>(
        ModifierKey<TModifier> key, ParameterDescriptor<TModifier, TValue> parameter, ParameterChange? change = null) where TModifier : BaseModifier
    {
        ObjectDisposedException.ThrowIf(!IsAlive, this);
        ArgumentNullException.ThrowIfNull(parameter);
        var modifier = runtime.ResolveModifier(key, Owner);
        // Binds even when the rule is out of effect, so code can fetch a handle before the first
        // entry.
        EnsureOutputs();
        // Outputs of other modifier or value types drop out first. Exactly one match is required:
        // two changes on one parameter fail unless the change is named.
        return outputs.OfType<ParameterChangeOutput<TModifier, TValue>>().Where(output => output.Matches(modifier, parameter, change)).ToList() switch
        {
            [var only] => only.GetHandle(),
            [] => throw new InvalidOperationException($"The playback has no ParameterChange binding for '{key.NodeId}.{parameter.Id}'."),
            _ => throw new InvalidOperationException("Several changes target this parameter; specify the change whose handle is required."),
        };
    }

    public void SetWeight(float weight)
    {
        ObjectDisposedException.ThrowIf(!IsAlive, this);
        playback.SetWeight(this, weight);
    }

    public void TransitionTo(float target, float duration, in Ease easing, PlaybackClock clock, bool release)
    {
        playback.TransitionTo(this, target, duration, easing, clock, release);
        RequestTick();
    }

    public void TriggerPulse(float enterDuration, float exitDuration, in Ease easing, PlaybackClock clock)
    {
        playback.TriggerPulse(this, enterDuration, exitDuration, easing, clock);
        RequestTick();
    }

    /// <summary>
    /// Shows the rule for a moment without a duration, as a trigger needs that has no exit of its
    /// own.
    /// </summary>
    public void HoldOneFrame()
    {
        playback.HoldOneFrame(this);
        RequestTick();
    }

    public void ReleaseContributions()
    {
        // Backwards, so the output bound last is released first.
        for (var i = outputs.Count - 1; i >= 0; i--) outputs[i].Release();
        outputs.Clear();
    }

    /// <summary>Out of effect at once, whatever was playing.</summary>
    public void Release()
    {
        // Playback is reset first, so nothing in progress goes on driving outputs that are about
        // to go.
        playback.Reset();
        ReleaseContributions();
        runtime.RefreshTickSubscription();
    }

    void IPlaybackHost.ReleaseOutputs() => ReleaseContributions();

    void IPlaybackHost.ApplyWeight(float weight)
    {
        // A weight of 0 binds nothing, and a dead instance takes no new shares, even when its
        // playback is reset during cancelling.
        if (weight != 0 && IsAlive) EnsureOutputs();
        for (var i = 0; i < outputs.Count; i++) outputs[i].SetWeight(weight);
    }

    internal void ClearTargets() => targets.Clear();
    internal void AddTarget(in InteractiveRange range) => targets.Add(range);

    /// <summary>
    /// Ends a change of targets: ClearTargets, then AddTarget for each range, then this. Until then
    /// the outputs still work on the earlier targets.
    /// </summary>
    internal void CommitTargets()
    {
        // Another modifier may stand in the place of one that the rule changes.
        if (outputs.Exists(output => !output.IsOf(runtime.Text)))
        {
            ReleaseContributions();
            // Bound again only if the rule matches or is still fading; otherwise the next entry
            // does it.
            if (SelectorMatched || Weight != 0) EnsureOutputs();
        }
        foreach (var output in outputs) output.ReconcileTargets(targets);
    }

    /// <summary>
    /// The trigger comes first and is independent of the selector, so one call can both pulse the
    /// rule and enter it. With updateMatched false, a rule that still matches is left alone.
    /// </summary>
    internal void Evaluate(RangeInteraction? interaction, RangeRuleEvent trigger, bool updateMatched)
    {
        if (!IsAlive || Definition.Playback is not { } player) return;
        // Built once, so the trigger, the selector and the playback all see the same signals.
        var context = new RangeRuleContext(runtime.GetSignals(this), interaction, runtime.PrefersReducedMotion, !selectorEvaluated);
        if (trigger != RangeRuleEvent.None && trigger == Definition.Trigger)
        {
            // Bound before the playback runs, so that a playback which sets no weight, such as a
            // manual one, has outputs too.
            EnsureOutputs();
            player.Trigger(this, context);
            runtime.RaiseTriggered(this, context);
        }
        // A listener may have changed the rules.
        if (!IsAlive || Definition.Selector is not { } selector) return;

        // Stored before the playback and the listeners are called, so they already read the new
        // state. False to false falls through the switch and does nothing.
        var hadMatched = SelectorMatched;
        (SelectorMatched, selectorEvaluated) = (selector.Matches(context.Signals), true);
        switch (hadMatched, SelectorMatched)
        {
            case (false, true):
                EnsureOutputs();
                player.Enter(this, context);
                runtime.RaiseEntered(this, context);
                break;
            case (true, true) when updateMatched:
                player.Update(this, context);
                runtime.RaiseUpdated(this, context);
                break;
            case (true, false):
                player.Exit(this, context);
                runtime.RaiseExited(this, context);
                break;
        }
    }

    internal void Tick(float deltaTime, PlaybackClock clock) => playback.Tick(this, deltaTime, clock);
    internal void CompleteForReducedMotion() => playback.CompleteForReducedMotion(this);

    internal void CancelLifetime()
    {
        if (!IsAlive) return;
        // Called while the instance is alive, because SetWeight throws afterwards and a playback
        // may want it here.
        Definition.Playback?.Cancel(this);
        // Goes before Release, so that nothing in it can bind outputs again. Release runs here as
        // well because there may be no playback, or its Cancel may not release.
        IsAlive = SelectorMatched = false;
        Release();
        targets.Clear();
    }

    void RequestTick()
    {
        // Noted even when no tick is needed; IsJustStarted compares it with the current frame.
        startFrame = CoreLoop.Frame;
        if (playback.NeedsTick) runtime.RequestTick(this);
    }

    /// <summary>
    /// Binds every change or none: an existing output means that all are bound, and a failure
    /// releases those already made.
    /// </summary>
    void EnsureOutputs()
    {
        if (outputs.Count > 0) return;
        try
        {
            foreach (var change in Definition.Changes)
            {
                var output = runtime.BindParameterOutput(this, change!);
                outputs.Add(output);
                // A late output gets the present targets and weight, so it joins a running
                // transition where that stands.
                output.ReconcileTargets(targets);
                output.SetWeight(Weight);
            }
        }
        catch
        {
            ReleaseContributions();
            throw;
        }
    }
}
