/*
 * Wraps another client and puts the variation of the debug test group into its answers.
 * EvalFeature sends the experiment that decided a feature through Run, so both ways give the same
 * group.
 */
namespace Zarnock.Game.Services;

/// <summary>Puts the tester into the group of his choice, in every experiment that he is in.</summary>
sealed class GrowthbookABTestDecorator(IFeatureClient client, IABTestService abTestService) : IFeatureClient
{
    public FeatureResult EvalFeature(string key)
    {
        var feature = client.EvalFeature(key);
        if (feature.Experiment is null) return feature;
        var result = Run(feature.Experiment);
        return feature with { Value = result.Value, ExperimentResult = result };
    }

    public ExperimentResult Run(Experiment experiment)
    {
        var result = client.Run(experiment);
        if (abTestService.DebugTestGroup == -1 || experiment.Variations.Length == 0) return result;
        // A group beyond the last variation becomes the last: 2 with two variations gives 1.
        var group = Math.Clamp(abTestService.DebugTestGroup, 0, experiment.Variations.Length - 1);
        return result with { VariationId = group, Value = experiment.Variations[group] };
    }
}
