using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Duels;

/// <summary>Answers what is asked about the towers. The goal of a run is all of their floors.</summary>
public sealed class DuelTowersEventBundleProvider(DuelTowersRemoteEventLevelsLoader loader, DuelTowersStorageModel storage)
    : IEventGoal, IEventChapterSource
{
    ELevelMode IEventChapterSource.LevelMode => ELevelMode.DuelTowers;

    /// <summary>Empty while they are not there.</summary>
    public IReadOnlyList<DuelTowersEventAuthorBundle> AuthorBundles => loader.CurrentEventBundle?.AuthorBundles ?? [];

    /// <summary>The name of an opponent's portrait in a state of their tower.</summary>
    public static string GetBundleIconId(string iconId, EDuelTowersBundleState state) => state switch
    {
        EDuelTowersBundleState.Selected => $"{iconId}-colored",
        EDuelTowersBundleState.Completed => $"{iconId}-completed",
        EDuelTowersBundleState.Locked => $"{iconId}-locked",
        _ => iconId,
    };

    /// <summary>Asking for towers that are not there has them fetched.</summary>
    public DuelTowersEventAuthorBundle? GetAuthorBundle(int index)
    {
        if (loader.CurrentEventBundle is null) loader.LoadInBackground();
        return loader.CurrentEventBundle?.GetAuthorBundle(index);
    }

    public DuelTowersEventAuthorBundle? GetCurrentEventBundle() => GetAuthorBundle(storage.ProgressData.CurrentBundleIndex);

    public string GetCurrentBundleIconId() => GetCurrentEventBundle()?.BundleIcon ?? "";

    public string GetCurrentChapterName() => GetCurrentEventBundle()?.BundleId ?? "";

    public int GetMaxBundlesCount() => AuthorBundles.Count;

    public int GetMaxLevelsCount() => AuthorBundles.Sum(tower => tower.Levels.Count);

    public int GetLevelsCount(int index) => GetAuthorBundle(index)?.Levels.Count ?? 0;

    int IEventGoal.GetMaxCurrency(string eventName, string eventId) => GetMaxLevelsCount();
}
