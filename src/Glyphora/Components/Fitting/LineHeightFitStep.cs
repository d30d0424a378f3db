namespace Halvane;

/// <summary>Moves the lines closer together.</summary>
public sealed partial class LineHeightFitStep : FitStep
{
    /// <summary>In percent of the natural line height.</summary>
    [StateProperty] float minScale = 90;

    public override void Apply(ref FitBudgets budgets, float fraction) =>
        budgets = new(budgets.trackingEm, budgets.glyphScale, 1 - (1 - minScale * 0.01f) * fraction);
}
