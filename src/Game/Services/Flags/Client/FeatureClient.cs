using System.Buffers.Binary;
using System.Text;
using System.Text.Json.Nodes;
using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>Tells which value of a feature this player gets.</summary>
public interface IFeatureClient
{
    /// <summary>Has no value for an unknown key.</summary>
    FeatureResult EvalFeature(string key);

    ExperimentResult Run(Experiment experiment);
}

/// <summary>Decides on the device, from definitions and attributes that it is given. It never asks a server.</summary>
public sealed class FeatureClient : IFeatureClient
{
    // Within a run nobody changes his group, even if his attributes do.
    readonly Dictionary<string, int> m_stickyBuckets = [];

    public IReadOnlyDictionary<string, Feature> Features { get; set; } = new Dictionary<string, Feature>();
    public JsonObject Attributes { get; set; } = [];

    /// <summary>Called when the player comes into a group: once for each experiment.</summary>
    public Action<Experiment, ExperimentResult>? TrackingCallback { get; set; }

    public FeatureResult EvalFeature(string key)
    {
        if (!Features.TryGetValue(key, out var feature)) return new(null);
        foreach (var rule in feature.Rules)
        {
            if (rule.Condition is not null && !FeatureCondition.Holds(rule.Condition, Attributes)) continue;
            if (rule.Experiment is { } given)
            {
                var experiment = given.Key == "" ? given with { Key = key } : given;
                if (Run(experiment) is { InExperiment: true } result) return new(result.Value, experiment, result);
            }
            else if (rule.Force is not null && (rule.Coverage >= 1 || Draw(rule.HashAttribute, key) < rule.Coverage))
            {
                return new(rule.Force);
            }
        }
        return new(feature.DefaultValue);
    }

    public ExperimentResult Run(Experiment experiment)
    {
        var variations = experiment.Variations;
        if (m_stickyBuckets.TryGetValue(experiment.Key, out var known) && known < variations.Length) return new(true, known, variations[known]);
        if (Choose(experiment) is not { } group) return new(false, 0, variations.FirstOrDefault());

        var result = new ExperimentResult(true, m_stickyBuckets[experiment.Key] = group, variations[group]);
        TrackingCallback?.Invoke(experiment, result);
        return result;
    }

    /// <summary>Two lots, one for being in and one for the group: when an experiment takes more players in, nobody changes sides.</summary>
    int? Choose(Experiment experiment)
    {
        var count = experiment.Variations.Length;
        if (count < 2 || !(Draw(experiment.HashAttribute, $"{experiment.Key}/coverage") < experiment.Coverage)) return null;

        var weights = experiment.Weights.Length == count ? experiment.Weights : [.. Enumerable.Repeat(1.0, count)];
        var rest = Draw(experiment.HashAttribute, experiment.Key) * weights.Sum();
        for (var group = 0; group < count; group++)
            if ((rest -= weights[group]) < 0) return group;
        return null;
    }

    /// <summary>From 0 up to 1, the same for a player and a matter on every machine. Null for a player who can't be told from others.</summary>
    double? Draw(string attribute, string matter) => Attributes[attribute]?.ToPlainText() is { Length: > 0 } player
        ? BinaryPrimitives.ReadUInt32BigEndian(Sha256.Of($"{matter}\n{player}")) / (uint.MaxValue + 1.0)
        : null;
}
