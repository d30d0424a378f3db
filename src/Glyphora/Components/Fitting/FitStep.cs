namespace Halvane;

/// <summary>Something that auto-size may spend before it takes a smaller font.</summary>
[StateHierarchy, StateSource]
public abstract partial class FitStep
{
    /// <summary>Writes a share of the whole, from 0 to 1, over what is there.</summary>
    public abstract void Apply(ref FitBudgets budgets, float fraction);
}
