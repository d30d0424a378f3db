/*
 * Passes booster calls on to LevelBoosterCore or GlobalBoosterCore, choosing by the class of the
 * config when it is given an id and asking both when it is given a type, and keeps no state of its
 * own.
 */
namespace Zarnock.Game.Rewards;

/// <summary>For those who have a booster's id and don't mind how long it lasts.</summary>
public sealed class GameBoosterCore(LevelBoosterCore levelBoosterCore, GlobalBoosterCore globalBoosterCore, GameBoosterDataProvider dataProvider) : IGameBoosterCore
{
    public bool IsGameBoosterActive(EGameBoosterType type) => levelBoosterCore.IsBoosterActive(type) || globalBoosterCore.IsGlobalBoosterActive(type);

    public void AddBooster(string boosterId, BoosterGivers giver)
    {
        // An id that has no global config goes to the level core, which passes over what it has no
        // level config for. The giver matters only there.
        if (dataProvider.GetBoosterConfig(boosterId) is GlobalBoosterConfig) globalBoosterCore.AddGlobalBooster(boosterId);
        else levelBoosterCore.AddBooster(boosterId, giver);
    }

    public void RemoveBooster(string boosterId, BoosterGivers giver)
    {
        if (dataProvider.GetBoosterConfig(boosterId) is GlobalBoosterConfig) globalBoosterCore.RemoveGlobalBooster(boosterId);
        else levelBoosterCore.RemoveBooster(boosterId, giver);
    }

    public void UseBoosters() => levelBoosterCore.UseBoosters();

    /// <summary>
    /// Both start together, and each catches its own exceptions, so a failure in one does not cut
    /// the other short.
    /// </summary>
    public Task ActivateBoosters() => Task.WhenAll(levelBoosterCore.ActivateLocalBoosters(), globalBoosterCore.ActivateGlobalBoosters());

    public Task ActivateBoosters(EBoosterCategory category) => category switch
    {
        EBoosterCategory.Local => levelBoosterCore.ActivateLocalBoosters(),
        EBoosterCategory.Global => globalBoosterCore.ActivateGlobalBoosters(),
        _ => Task.CompletedTask,
    };
}
