/*
 * Names the bundle and the level mode for the shared loader, and picks the level of the next duel
 * by the tower and floor in storage. A floor index past the end gives the tower's last level.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Duels;

/// <summary>Fetches the towers of a run.</summary>
public sealed class DuelTowersRemoteEventLevelsLoader(
    SignalBus signals, LevelsLoaderController loader, DuelTowersLevelLoaderPathCreator paths, DuelTowersStorageModel storage, DuelTowersLifetimeController lifetime)
    : BundleLoader<DuelTowersEventBundle>(signals, loader, paths, lifetime, BundleId, DuelTowersEventBundle.Read)
{
    public const string BundleId = "duel_tower_bundle";

    public override ELevelMode LevelMode => ELevelMode.DuelTowers;

    /// <summary>That of the next duel.</summary>
    public LevelData? GetLevelData() => CurrentEventBundle?.GetAuthorBundle(storage.ProgressData.CurrentBundleIndex)?.Levels is { } levels
        ? levels.ElementAtOrDefault(Math.Min(storage.ProgressData.CurrentLevelIndex, levels.Count - 1))
        : null;

    /// <summary>
    /// A level at hand is returned without waiting. Otherwise the bundle is awaited and the level
    /// looked up once more, which can still give null.
    /// </summary>
    public async Task<LevelData?> RequestLevelData(CancellationToken token)
    {
        if (GetLevelData() is { } level) return level;
        await WaitForBundle(token);
        return GetLevelData();
    }
}
