namespace Halvane;

/// <summary>
/// One share in a parameter on one range. It follows a weight between changing nothing and its target, or holds a value that was set. Without
/// either it is inactive.
/// </summary>
sealed class ParameterContribution<TModifier, TValue> where TModifier : BaseModifier
{
    readonly TValue target;
    ParameterSlot<TModifier, TValue>? slot;
    bool holdsSetValue;
    float weight;

    /// <param name="slot">Where the share counts, from now until its release.</param>
    /// <param name="target">The value at full weight.</param>
    /// <param name="composition">How the share combines with what lies below it.</param>
    /// <param name="order">The place among the shares.</param>
    public ParameterContribution(
        ParameterSlot<TModifier, TValue> slot, TValue target, ParameterComposition composition, ParameterContributionOrder order)
    {
        Value = composition == ParameterComposition.Replace ? slot.Baseline : slot.Parameter.Identity(composition);
        this.slot = slot;
        this.target = target;
        Composition = composition;
        Order = order;
        slot.Add(this);
    }

    /// <summary>Null once the share is released.</summary>
    public ParameterSlot<TModifier, TValue>? Slot => slot;

    public ParameterComposition Composition { get; }
    public ParameterContributionOrder Order { get; }
    public TValue Value { get; private set; }
    public bool IsActive { get; private set; }

    /// <summary>The parameter's value below all shares.</summary>
    public TValue Baseline => RequireSlot().Baseline;

    public void SetWeight(float value)
    {
        weight = value;
        holdsSetValue = false;
        Become(Interpolated(RequireSlot()), weight != 0);
    }

    public void SetValue(TValue value)
    {
        if (IsActive && ValueEquality<TValue>.Same(Value, value)) return;
        holdsSetValue = true;
        Become(value, true);
    }

    /// <summary>Takes the share out of effect without releasing it; false when it had none.</summary>
    public bool Withhold()
    {
        if (!IsActive) return false;
        Become(Value, false);
        return true;
    }

    /// <summary>Follows the values below, which may have changed.</summary>
    public void RefreshFromBaseline()
    {
        if (!holdsSetValue && slot is not null) Value = Interpolated(slot);
    }

    public void Release()
    {
        if (slot is not { } left) return;
        slot = null;
        IsActive = false;
        left.Remove(this);
    }

    void Become(TValue value, bool active)
    {
        if (IsActive == active && ValueEquality<TValue>.Same(Value, value)) return;
        (Value, IsActive) = (value, active);
        RequireSlot().ContributionChanged();
    }

    TValue Interpolated(ParameterSlot<TModifier, TValue> slot)
    {
        var start = Composition == ParameterComposition.Replace ? slot.ReplacementBaselineBelow(this) : slot.Parameter.Identity(Composition);
        return slot.Parameter.Lerp(start, target, weight);
    }

    ParameterSlot<TModifier, TValue> RequireSlot() => slot ?? throw new ObjectDisposedException(nameof(ParameterContribution<,>));
}
