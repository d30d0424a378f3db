/*
 * Describes a duel to the game's level code, working each answer out from the stored progress when
 * it is asked.
 */
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Duels;

// What the game needs to know in order to play a duel.

public sealed class DuelTowersLevelModeInfo(DuelTowersStorageModel storage, DuelTowersLifetimeController lifetime) : ILevelModeInfo
{
    DuelTowersProgressData Progress => storage.ProgressData;

    public int GetAllCompletedLevelsCount() => storage.Data.AllCompletedLevelsCount;
    public int GetAttemptsNumber() => Progress.AttemptsCount;
    /// <summary>
    /// The index counts from 0, so index 2 is level 3. A new run takes it back to 1.
    /// </summary>
    public int GetCurrentLevelNumber() => Progress.CurrentLevelIndex + 1;
    public int GetCurrentThemeNumber() => GetCurrentLevelNumber();
    public int GetCompletedLevelsCountInChain() => GetCurrentLevelNumber();
    /// <summary>
    /// Counts on across runs, since a reset leaves AllCompletedLevelsCount alone: after 7 wins it
    /// is 8.
    /// </summary>
    public int GetLevelThemeSerialNumber() => storage.Data.AllCompletedLevelsCount + 1;
    /// <summary>
    /// A null or empty event id falls back to the placement name.
    /// </summary>
    public string GetThemeName() => lifetime.EventId is { Length: > 0 } eventId ? eventId : DuelTowersConstants.Placement;
    public string GetBundleName() => DuelTowersConstants.Placement;
    public string GetConfigName() => storage.CustomData?.ConfigName ?? "";
    public string GetLevelGameplayTitle() => "";
    public int GetAttemptsAndRevivesCount() => Progress.AttemptsCount + Progress.RevivesCount;
}
