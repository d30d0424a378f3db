namespace Halvane;

/// <summary>Makes the letters narrower.</summary>
public sealed partial class GlyphScaleFitStep : FitStep
{
    /// <summary>In percent. Above 3 it shows.</summary>
    [StateProperty] float maxCompression = 2;

    public override void Apply(ref FitBudgets budgets, float fraction) =>
        budgets = new(budgets.trackingEm, 1 - maxCompression * 0.01f * fraction, budgets.lineHeightScale);
}
