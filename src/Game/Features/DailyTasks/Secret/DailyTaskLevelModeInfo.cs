/*
 * Describes the secret level as a mode of play: its numbers, its names, its start controller and
 * its palette. The numbers come from two sources, the provider's count of completed levels and the
 * attempts kept in storage.
 */
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Features.DailyTasks;

public sealed class DailyTaskLevelModeInfo(DailyTaskProvider provider, DailyTaskStorageModel storageModel) : ILevelModeInfo
{
    public int GetAllCompletedLevelsCount() => provider.GetCompletedLevelsCount();
    /// <summary>
    /// DailyTaskGamePanel.IncreaseAttemptsCount writes this, and begins again at 1 for another
    /// level.
    /// </summary>
    public int GetAttemptsNumber() => storageModel.Data.AttemptsCount;
    public int GetCurrentLevelNumber() => GetAllCompletedLevelsCount();
    public int GetCurrentThemeNumber() => GetAllCompletedLevelsCount();
    /// <summary>
    /// With 4 levels completed this gives 5, while the current level and theme numbers give 4.
    /// </summary>
    public int GetLevelThemeSerialNumber() => GetAllCompletedLevelsCount() + 1;
    public int GetCompletedLevelsCountInChain() => GetAllCompletedLevelsCount();
    public string GetThemeName() => "daily_task";
    public string GetBundleName() => "daily_task";
    public string GetConfigName() => provider.GetConfigName();
    public string GetLevelGameplayTitle() => Terms.Translate("Secret");
    /// <summary>
    /// No revives are added, so this equals the attempts.
    /// </summary>
    public int GetAttemptsAndRevivesCount() => GetAttemptsNumber();
}

public sealed class DailTaskModeStartLevelController(
    IAdsModule adsModule, LevelModeProvider levelModeProvider, List<ILevelStartProcessor> processors, IStateComplete stateComplete,
    LevelConfigController levelConfigController, LevelSegmentationLevelDataProcessor segmentationProcessor)
    : BaseModeStartLevelController(adsModule, levelModeProvider, processors, stateComplete, levelConfigController, segmentationProcessor)
{
    protected override ELevelMode LevelMode => ELevelMode.DailyTask;
}

public sealed class VelkPaletteDailyTaskVisualLoader(PellorPaletteVisualConfigsContainer configs) : VelkPaletteBaseVisualLoader(configs)
{
    /// <summary>
    /// A literal of its own: changing the theme or bundle name above does not change which palette
    /// is chosen.
    /// </summary>
    protected override string GetConfigId() => "daily_task";
}
