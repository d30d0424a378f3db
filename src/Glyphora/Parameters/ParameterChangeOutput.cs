namespace Halvane;

/// <summary>
/// Carries out one change of a rule on all ranges that the rule concerns at the moment: a share in the parameter on each, which follows the
/// rule's weight until code gives it a value.
/// </summary>
sealed class ParameterChangeOutput<TModifier, TValue> : IRangeRuleOutput, IOwnedParameterAccess<TValue> where TModifier : BaseModifier
{
    readonly GlyphoraRanges runtime;
    readonly RangeRuleInstance instance;
    readonly TModifier modifier;
    readonly ParameterDescriptor<TModifier, TValue> parameter;
    readonly ParameterChange definition;
    readonly int changeOrder;
    readonly TValue targetValue;
    readonly List<ParameterContribution<TModifier, TValue>> contributions = new(2);
    OwnedParameter<TValue>? handle;
    float weight;

    public ParameterChangeOutput(
        GlyphoraRanges runtime, RangeRuleInstance instance, TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter,
        ParameterChange definition, TValue targetValue)
    {
        this.runtime = runtime;
        this.instance = instance;
        this.modifier = modifier;
        this.parameter = parameter;
        this.definition = definition;
        this.targetValue = targetValue;
        changeOrder = Math.Max(instance.Definition.Changes.IndexOf(definition), 0);
    }

    public bool IsAlive { get; private set; } = true;
    public ParameterComposition Composition => definition.Composition;
    public TValue Baseline => contributions is [var first, ..] ? first.Baseline : parameter.ReadRoot(modifier);

    public TValue Value
    {
        get => contributions is [var first, ..] ? first.Value : targetValue;
        set
        {
            for (var i = 0; i < contributions.Count; i++) contributions[i].SetValue(value);
        }
    }

    /// <param name="candidate">A modifier.</param>
    /// <param name="descriptor">One of its parameters.</param>
    /// <param name="change">The change that is meant, or null for any.</param>
    public bool Matches(TModifier candidate, ParameterDescriptor<TModifier, TValue> descriptor, ParameterChange? change) =>
        candidate == modifier && descriptor == parameter && (change is null || change == definition);

    public bool IsOf(GlyphoraBase text) => modifier.Owner == text;

    public OwnedParameter<TValue> GetHandle() => handle ??= new(this);

    // Whoever holds the handle may have ended the output behind the rule's back: then there is nothing left to do here.
    public void ReconcileTargets(IReadOnlyList<InteractiveRange> targets)
    {
        if (!IsAlive) return;
        for (var i = contributions.Count - 1; i >= 0; i--)
        {
            if (targets.Any(target => runtime.SameSlot(contributions[i], modifier, parameter, target))) continue;
            contributions[i].Release();
            contributions.RemoveAt(i);
        }
        foreach (var target in targets)
        {
            if (contributions.Exists(contribution => runtime.SameSlot(contribution, modifier, parameter, target))) continue;
            var order = new ParameterContributionOrder(instance.Definition.Priority, instance.DeclarationOrder, changeOrder);
            var added = new ParameterContribution<TModifier, TValue>(
                runtime.GetOrCreateSlot(modifier, parameter, target), targetValue, definition.Composition, order);
            contributions.Add(added);
            added.SetWeight(weight);
        }
    }

    public void SetWeight(float value)
    {
        weight = value;
        // Who hears of the change may end the rule.
        for (var i = 0; i < contributions.Count; i++) contributions[i].SetWeight(value);
    }

    public void Release()
    {
        IsAlive = false;
        for (var i = contributions.Count - 1; i >= 0; i--) contributions[i].Release();
        contributions.Clear();
    }
}
