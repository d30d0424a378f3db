namespace Halvane;

/// <summary>
/// The value of one parameter on one range: what markup and the modifier give, and on top of it all shares. First the last replacement counts,
/// then everything that adds, then everything that multiplies, then the parameter's own compositions.
/// </summary>
sealed class ParameterSlot<TModifier, TValue> where TModifier : BaseModifier
{
    readonly GlyphoraRanges runtime;
    readonly TModifier modifier;
    readonly ParameterSlotKey key;

    /// <summary>The later one counts on top.</summary>
    readonly List<ParameterContribution<TModifier, TValue>> contributions = new(2);

    TValue resolved;

    /// <summary>The modifier was applied with the slot there. Before that, an equal value may still be another one than what is shown.</summary>
    bool hasBaseline;

    /// <param name="runtime">The text's ranges.</param>
    /// <param name="modifier">Whose parameter it is.</param>
    /// <param name="parameter">The parameter.</param>
    /// <param name="key">Where the slot stands.</param>
    /// <param name="own">What markup and style say for the range.</param>
    public ParameterSlot(
        GlyphoraRanges runtime, TModifier modifier, ParameterDescriptor<TModifier, TValue> parameter, ParameterSlotKey key, in ModifierParameters own)
    {
        this.runtime = runtime;
        this.modifier = modifier;
        this.key = key;
        Parameter = parameter;
        Baseline = resolved = parameter.CascadeFrom(modifier, own);
    }

    public ParameterDescriptor<TModifier, TValue> Parameter { get; }

    /// <summary>The value below all shares, as it was when the modifier was last applied.</summary>
    public TValue Baseline { get; private set; }

    public void Add(ParameterContribution<TModifier, TValue> contribution)
    {
        var place = contributions.FindIndex(other => other.Order.CompareTo(contribution.Order) > 0);
        contributions.Insert(place < 0 ? contributions.Count : place, contribution);
        ContributionChanged();
    }

    public void Remove(ParameterContribution<TModifier, TValue> contribution)
    {
        if (!contributions.Remove(contribution)) return;
        ContributionChanged();
        if (contributions.Count == 0) runtime.ReleaseSlot(key, this);
    }

    /// <summary>Gives the value for a new baseline. The modifier is being applied, so it need not be told.</summary>
    public TValue Resolve(TValue value)
    {
        Baseline = value;
        hasBaseline = true;
        Recalculate();
        return resolved;
    }

    public void ContributionChanged()
    {
        if (Recalculate() || !hasBaseline && contributions.Exists(static contribution => contribution.IsActive)) runtime.Invalidate(modifier, Parameter);
    }

    /// <summary>What a replacement would replace.</summary>
    public TValue ReplacementBaselineBelow(ParameterContribution<TModifier, TValue> target)
    {
        var value = Baseline;
        foreach (var contribution in contributions)
        {
            if (contribution == target) break;
            if (contribution is { IsActive: true, Composition: ParameterComposition.Replace }) value = contribution.Value;
        }
        return value;
    }

    /// <summary>True when the value is another one.</summary>
    bool Recalculate()
    {
        var current = Baseline;
        foreach (var contribution in contributions)
        {
            contribution.RefreshFromBaseline();
            if (contribution is { IsActive: true, Composition: ParameterComposition.Replace }) current = contribution.Value;
        }
        for (var composition = ParameterComposition.Add; composition <= ParameterComposition.Custom; composition++)
            foreach (var contribution in contributions)
                if (contribution.IsActive && contribution.Composition == composition)
                    current = Parameter.Compose(current, contribution.Value, composition);

        if (ValueEquality<TValue>.Same(resolved, current)) return false;
        resolved = current;
        return true;
    }
}
