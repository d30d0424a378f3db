using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>A way of playing whose next levels are known.</summary>
public interface IOpenLevels
{
    /// <summary>Those that are on the device and may be played now. Some may have been solved.</summary>
    IEnumerable<BaseLevelData> GetOpenLevels();
}

/// <summary>Lists the levels that are on the device and still to be solved.</summary>
public sealed class AllAvailableLevelsListDataProvider(SaveLevelsController saveLevelsController, List<IOpenLevels> modes)
{
    public IEnumerable<BaseLevelData> CollectAllInCompletedLevelsDataList() =>
        modes.SelectMany(mode => mode.GetOpenLevels()).Where(level => !saveLevelsController.IsLevelCompleted(level.GetLevelId()));
}

public sealed class MonthlyOpenLevels(
    SaveLevelsController saveLevelsController, MonthlyEventLevelsConfig config, MonthlyEventAvailableProvider availableProvider) : IOpenLevels
{
    public IEnumerable<BaseLevelData> GetOpenLevels()
    {
        if (!availableProvider.IsAvailable()) return [];
        var language = LanguageUtils.GetCurrentSystemLanguageFromLocalizationLanguage();
        return config.Bundles.Where(month => month.ContainsLanguage(language) && !saveLevelsController.IsBundleCompleted(month.BundleId)).SelectMany(month => month.Levels);
    }
}

public sealed class EndlessOpenLevels(EndlessRemoteLevelsLoader loader) : IOpenLevels
{
    public IEnumerable<BaseLevelData> GetOpenLevels() => loader.GetLevelsAhead();
}
