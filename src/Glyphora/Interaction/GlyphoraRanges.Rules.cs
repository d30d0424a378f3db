/*
 * Keeps rules, their instances and the signals of ranges in step with the text. Register stores a
 * modifier's rules, and Synchronize makes, retargets or removes instances to match its ranges.
 * Each instance is listed twice, under its modifier's Registration and under its range's Entity,
 * and RemoveInstance must take it out of both. Interactions reach the rules through the Capturing
 * event, which is followed while there are registrations or bereft ranges. Signals belong to the
 * Entity and not to the instance, so they can outlast a change of rules.
 */
namespace Halvane;

// The rules of interactive modifiers: one instance for each rule and range, looked at whenever a signal of the range changes.
partial class GlyphoraRanges
{
    readonly Dictionary<InteractiveModifierBase, Registration> registrations = [];
    /// <summary>
    /// An entry may exist without instances, for instance when a signal is sent to a range that is
    /// not in the text yet.
    /// </summary>
    readonly Dictionary<RangeIdentity, Entity> entities = [];

    /// <summary>Ranges that have lost an instance. They keep their signals while a long text is scrolled away from them, and until new rules are there.</summary>
    readonly HashSet<RangeIdentity> bereft = [];
    bool isFollowingInteractions;

    /// <summary>
    /// The order is given once at registration, so an instance that is made later for a new range
    /// ranks as its rule does and not by when it was made.
    /// </summary>
    sealed record Registration((RangeStateRule Rule, int Order)[] Definitions)
    {
        public List<RangeRuleInstance> Instances { get; } = [];
    }

    /// <summary>All that is kept for one range.</summary>
    sealed class Entity
    {
        /// <summary>
        /// Signals of the range as a whole. The built-in ones are worked out from the pieces by
        /// RecomputeBuiltIns, which overwrites whatever was set here directly.
        /// </summary>
        public readonly RangeSignalState signals = new();
        public readonly List<RangeRuleInstance> instances = new(2);
        readonly Dictionary<RangeSegmentId, RangeSignalState> segments = [];

        /// <summary>That of the piece that was seen last, for when the range is out of view.</summary>
        public RangeChannel? channel;

        /// <summary>
        /// An invalid segment stands for the whole range. Asking for an unknown piece adds it, and
        /// from then on it counts in RecomputeBuiltIns.
        /// </summary>
        public RangeSignalState SignalsOf(RangeSegmentId segment) =>
            !segment.IsValid ? signals : segments.TryGetValue(segment, out var known) ? known : segments[segment] = new();

        public void Blur()
        {
            // Changes the pieces alone; the range shows it after the next RecomputeBuiltIns.
            foreach (var segment in segments.Values) segment.focused = false;
        }

        /// <summary>What pointers and keys do to a piece they do to the range.</summary>
        public void RecomputeBuiltIns()
        {
            (signals.hovered, signals.pressed, signals.focused, signals.disabled) = (false, false, false, segments.Count > 0);
            signals.longPressProgress = signals.dragProgress = 0;
            foreach (var segment in segments.Values)
            {
                signals.hovered |= segment.hovered;
                signals.pressed |= segment.pressed;
                signals.focused |= segment.focused;
                // One enabled piece is enough to keep the range enabled: of two pieces both must
                // be disabled. Without pieces the range starts, and stays, enabled.
                signals.disabled &= segment.disabled;
                // The furthest piece counts: 0.3 and 0.6 give 0.6.
                signals.longPressProgress = Math.Max(signals.longPressProgress, segment.longPressProgress);
                signals.dragProgress = Math.Max(signals.dragProgress, segment.dragProgress);
            }
        }

        public RangeRuleInstance? Find(InteractiveModifierBase owner, RangeStateRule rule, RangeSegmentId segment)
        {
            foreach (var instance in instances)
                if (instance.Owner == owner && instance.Definition == rule && instance.Segment == segment) return instance;
            return null;
        }

        /// <summary>Looks at the rules that a piece concerns; without one, at all.</summary>
        public void Evaluate(RangeSegmentId segment, RangeInteraction? interaction = null, RangeRuleEvent trigger = default, bool update = true)
        {
            // Listeners may take instances away.
            for (var i = 0; i < instances.Count; i++)
                if (!segment.IsValid || !instances[i].Segment.IsValid || instances[i].Segment == segment) instances[i].Evaluate(interaction, trigger, update);
        }
    }

    public event RangeRuleLifecycleHandler? RuleEntered, RuleExited, RuleUpdated, RuleTriggered;

    /// <summary>
    /// An event can be raised from inside its own class alone, so instances come through these
    /// methods.
    /// </summary>
    internal void RaiseEntered(RangeRuleInstance instance, in RangeRuleContext context) => RuleEntered?.Invoke(instance, context);
    internal void RaiseExited(RangeRuleInstance instance, in RangeRuleContext context) => RuleExited?.Invoke(instance, context);
    internal void RaiseUpdated(RangeRuleInstance instance, in RangeRuleContext context) => RuleUpdated?.Invoke(instance, context);
    internal void RaiseTriggered(RangeRuleInstance instance, in RangeRuleContext context) => RuleTriggered?.Invoke(instance, context);

    public bool IsRegistered(InteractiveModifierBase modifier) => registrations.ContainsKey(modifier);

    public void Register(InteractiveModifierBase modifier, IReadOnlyList<RangeStateRule?>? definitions)
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        ArgumentNullException.ThrowIfNull(modifier);
        // No rules means no registration, so IsRegistered stays false for such a modifier.
        if (definitions is not { Count: > 0 }) return;
        // Stands outside the try block: a second registration is refused without the catch below
        // taking the first one away.
        if (!registrations.TryAdd(modifier, new([.. definitions.Select(rule => (rule!, NextDeclarationOrder()))])))
            throw new InvalidOperationException("The InteractiveModifierBase rule graph is already registered.");
        try
        {
            FollowInteractions();
            Synchronize(modifier);
        }
        catch
        {
            // Synchronize may have made some instances before it threw, as on an invalid identity.
            // This removes them together with the registration.
            Unregister(modifier);
            throw;
        }
    }

    public void Unregister(InteractiveModifierBase modifier) => Replace(modifier, null);

    /// <summary>Forgets a modifier that has left the text. The text is made anew without it anyway, and may be taking its styles apart just now.</summary>
    internal void Retire(InteractiveModifierBase modifier)
    {
        suppressOwnedInvalidation = true;
        try { Unregister(modifier); }
        finally { suppressOwnedInvalidation = false; }
    }

    /// <summary>Gives a modifier other rules. What is known of its ranges stays: a pointer is still over them, a spoiler still revealed.</summary>
    internal void Replace(InteractiveModifierBase modifier, IReadOnlyList<RangeStateRule?>? definitions)
    {
        // Walks backwards, since each removal shortens the list.
        if (registrations.Remove(modifier, out var old))
            for (var i = old.Instances.Count - 1; i >= 0; i--) RemoveInstance(old, i);
        // Comes after the old rules are gone, or Register would refuse the modifier. An empty list
        // registers nothing and also skips the release below, so the signals wait for the next
        // rules; null releases them.
        if (definitions is not null) Register(modifier, definitions);
        // After the last rule was taken away, others may be put in its place.
        if (definitions is not { Count: 0 }) ReleaseUnreferencedSignals();
    }

    /// <summary>Fits the instances of a modifier's rules to the ranges that it has now.</summary>
    public void Synchronize(InteractiveModifierBase modifier)
    {
        if (!registrations.TryGetValue(modifier, out var registration)) return;
        var instances = registration.Instances;
        // Targets are handed out anew below. An instance that still has none afterwards has lost
        // its range and is removed.
        foreach (var instance in instances) instance.ClearTargets();
        foreach (ref readonly var range in modifier.InteractiveRanges)
        {
            // Signals and instances are kept by identity, so a range without a valid one could not
            // be found again after the next parse.
            if (!range.Identity.IsValid) throw new InvalidOperationException("RangeStateRule requires a stable RangeIdentity from its RangeSource.");
            var entity = EntityOf(range.Identity);
            entity.channel = range.Channel;
            // The piece is updated before the range is recomputed from its pieces.
            entity.SignalsOf(range.Segment.Id).disabled = !modifier.RouterIsEnabled(range);
            entity.RecomputeBuiltIns();
            foreach (var (rule, order) in registration.Definitions)
            {
                // A range in three pieces gets one instance with three targets for a rule of
                // Entity scope, and otherwise three instances with one target each.
                var segment = rule.Scope == RangeRuleScope.Entity ? default : range.Segment.Id;
                if (entity.Find(modifier, rule, segment) is not { } instance)
                {
                    instances.Add(instance = new(this, modifier, rule, range.Identity, segment, order));
                    entity.instances.Add(instance);
                }
                instance.AddTarget(range);
            }
        }
        // Listeners may remove instances during Evaluate, so the index is held to the current
        // length. If the list shrinks to 3 while i is 5, the next index is 2; without removals it
        // is 4.
        for (var i = instances.Count - 1; i >= 0; i = Math.Min(i, instances.Count) - 1)
        {
            if (instances[i].TargetCount == 0)
            {
                RemoveInstance(registration, i);
                continue;
            }
            // Targets are committed before the rule is evaluated, so that it works on the ranges
            // of now.
            instances[i].CommitTargets();
            instances[i].Evaluate(null, RangeRuleEvent.None, updateMatched: false);
        }
        ReleaseUnreferencedSignals();
    }

    void RemoveInstance(Registration registration, int index)
    {
        var instance = registration.Instances[index];
        registration.Instances.RemoveAt(index);
        // The indexer throws for an unknown range, so an Entity must stay for as long as it has
        // instances.
        entities[instance.Entity].instances.Remove(instance);
        bereft.Add(instance.Entity);
        // Comes last, when both lists and bereft are up to date, since ending an instance may call
        // listeners that come back here.
        instance.CancelLifetime();
    }

    void ReleaseUnreferencedSignals()
    {
        bereft.RemoveWhere(identity =>
        {
            // Nothing to release: the range is already forgotten, or has instances again. It
            // leaves bereft and keeps any signals.
            if (!entities.TryGetValue(identity, out var entity) || entity.instances.Count > 0) return true;
            // A range out of view stays in bereft and is looked at again next time. Otherwise,
            // also without a parser, its signals are dropped.
            return Text.AttributeParser?.IsOutOfView(identity) != true && entities.Remove(identity);
        });
        // Bereft may have become empty, which can end the need to listen.
        FollowInteractions();
    }

    /// <summary>Listens as long as anything is known of a range.</summary>
    void FollowInteractions()
    {
        var isNeeded = registrations.Count + bereft.Count > 0;
        if (isNeeded == isFollowingInteractions) return;
        isFollowingInteractions = isNeeded;
        // Listening creates the interactions of the text if need be, while the other branch only
        // looks for them, so that none are made just to be left.
        if (isNeeded) GlyphoraInteractions.For(Text).Capturing += OnInteraction;
        else if (Text.TryGetAttachment<GlyphoraInteractions>(out var interactions)) interactions.Capturing -= OnInteraction;
    }

    void ClearRules()
    {
        // Walks a copy of the keys, as Unregister takes entries out of the dictionary.
        foreach (var modifier in registrations.Keys.ToArray()) Unregister(modifier);
        // Cleared before the release, so that ranges out of view leave bereft too and the
        // listening ends.
        entities.Clear();
        ReleaseUnreferencedSignals();
    }

    Entity EntityOf(RangeIdentity identity) => entities.TryGetValue(identity, out var known) ? known : entities[identity] = new();

    /// <summary>
    /// An instance of Entity scope has no segment and so reads the signals of the whole range;
    /// others read those of their piece.
    /// </summary>
    internal RangeSignalReader GetSignals(RangeRuleInstance instance) => new(EntityOf(instance.Entity).SignalsOf(instance.Segment));

    internal IRangeRuleOutput BindParameterOutput(RangeRuleInstance instance, ParameterChange change)
    {
        // The target is resolved from the rule's owner, so a rule may change a parameter of
        // another modifier. A missing node or parameter throws here, before anything is bound.
        var modifier = ResolveNode(change.TargetNode, instance.Owner);
        var parameter = ParameterDescriptor.Find(modifier, change.ParameterId)
            ?? throw new InvalidOperationException($"{modifier.GetType().Name} declares no parameter '{change.ParameterId}'.");
        return parameter.Bind(this, instance, modifier, change);
    }

    internal TModifier ResolveModifier<TModifier>(ModifierKey<TModifier> key, InteractiveModifierBase owner) where TModifier : BaseModifier
    {
        var found = ResolveNode(key.NodeId, owner);
        // Tells a node of the wrong type from one that is missing, for which ResolveNode has
        // already thrown.
        return found as TModifier
            ?? throw new InvalidOperationException($"Modifier node '{key.NodeId}' resolves to {found.GetType().Name}, not {typeof(TModifier).Name}.");
    }

    BaseModifier ResolveNode(StateNodeId node, InteractiveModifierBase owner) =>
        Text.AttributeParser?.ResolveModifierNode(owner, node) ?? throw new InvalidOperationException($"Modifier node '{node}' was not found.");

    /// <summary>
    /// Lists instances, so a range whose signals are merely kept in bereft does not show up.
    /// </summary>
    public void AppendDiagnostics(List<RangeRuleDiagnostic> result) =>
        result.AddRange(registrations.Values.SelectMany(registration => registration.Instances).Select(one => new RangeRuleDiagnostic(one, GetSignals(one))));
}
