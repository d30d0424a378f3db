/*
 * Spends tracking only, passing the other two budgets through: fraction 0.5 of the default 0.02
 * gives -0.01 em.
 */
namespace Halvane;

/// <summary>Moves the letters closer together.</summary>
public sealed partial class TrackingFitStep : FitStep
{
    /// <summary>In em.</summary>
    [StateProperty] float maxCompression = 0.02f;

    public override void Apply(ref FitBudgets budgets, float fraction) =>
        budgets = new(-maxCompression * fraction, budgets.glyphScale, budgets.lineHeightScale);
}
