/*
 * Answers the game's questions about the mode from the event's storage and the run's custom data,
 * read at the time of the call, so there is no copy to keep in step.
 */
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.QuoteChoice;

// What the game needs to know in order to play the saying that the reels have chosen.

public sealed class QuoteChoiceLevelModeInfo(QuoteChoiceStorageModel storage, QuoteChoiceDataProvider provider) : ILevelModeInfo
{
    QuoteChoiceStorage Stored => storage.Data;

    public int GetAllCompletedLevelsCount() => Stored.AllCompletedLevels;
    public int GetAttemptsNumber() => Stored.ProgressData.AttemptsCount;
    /// <summary>
    /// Counts from 1: with 4 completed levels in the bundle, the current one is 5.
    /// </summary>
    public int GetCurrentLevelNumber() => Stored.AllCompletedLevelsInBundle + 1;
    public int GetCurrentThemeNumber() => GetCurrentLevelNumber();
    public int GetLevelThemeSerialNumber() => GetCurrentLevelNumber();
    public int GetCompletedLevelsCountInChain() => Stored.AllCompletedLevelsInBundle;
    /// <summary>
    /// This is the theme's id; the name that players see is ThemeName on the bundle.
    /// </summary>
    public string GetThemeName() => Stored.CurrentLevelData.BundleId;
    public string GetBundleName() => "pick-a-quote";
    public string GetConfigName() => provider.GetCustomData().ConfigName ?? "";
    public string GetLevelGameplayTitle() => "";
    public int GetAttemptsAndRevivesCount() => Stored.ProgressData.AttemptsCount + Stored.ProgressData.RevivesCount;
}
