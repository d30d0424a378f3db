using System.Diagnostics.CodeAnalysis;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Conditions;

namespace Zarnock.Game.Flow;

public sealed class FinisherSettingsConfig : RemoteConfig
{
    /// <summary>How many levels must be won before the first finisher.</summary>
    [field: RemoteIntFieldGrowthbook("finisher_passed_level")]
    public int LevelToAvailable { get; set; } = 3;
}

/// <summary>Chooses the finisher of a won level: a card that names one thing which the player has just reached.</summary>
public sealed class FinisherDataProvider(FinisherSettingsConfig config, List<AbstractFinisherConfig> finishers, ICompletedLevelsCountProvider completedLevelsCountProvider)
{
    public bool IsAvailable() => new LevelsCompletedCondition(config.LevelToAvailable, completedLevelsCountProvider).IsAvailable;

    public bool TryGetAvailableFinisherConfig([NotNullWhen(true)] out AbstractFinisherConfig? finisher) =>
        (finisher = finishers.OrderByDescending(static other => other.Priority).FirstOrDefault(static other => other.CanShowFinisher())) is not null;
}
