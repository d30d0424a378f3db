using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Lists the levels that are on the device and still to be solved.</summary>
public sealed class AllAvailableLevelsListDataProvider(
    SaveLevelsController saveLevelsController, MonthlyEventLevelsConfig monthlyConfig, MonthlyEventAvailableProvider monthlyAvailableProvider,
    EndlessRemoteLevelsLoader endlessLoader, ThematicsRemoteEventLevelsLoader thematicsLoader, ThematicsEventController thematicsController)
{
    public IEnumerable<BaseLevelData> CollectAllInCompletedLevelsDataList() => CollectMonthlyEventLevels().Concat(CollectEndlessLevels()).Concat(CollectThematicsEventLevels());

    public IEnumerable<BaseLevelData> CollectMonthlyEventLevels()
    {
        if (!monthlyAvailableProvider.IsAvailable()) return [];
        var language = LanguageUtils.GetCurrentSystemLanguageFromLocalizationLanguage();
        return Open(monthlyConfig.Bundles.Where(month => month.ContainsLanguage(language) && !saveLevelsController.IsBundleCompleted(month.BundleId)).SelectMany(month => month.Levels));
    }

    public IEnumerable<BaseLevelData> CollectEndlessLevels() => Open(LevelsAhead(endlessLoader));

    public IEnumerable<BaseLevelData> CollectThematicsEventLevels() => thematicsController.IsAnyEventActive() ? Open(LevelsAhead(thematicsLoader)) : [];

    /// <summary>A row of levels doesn't write down which it has passed: they are those before the current one.</summary>
    static IEnumerable<BaseLevelData> LevelsAhead(ChainBaseRemoteLevelsLoader loader) =>
        loader.GetAllLoadedLevelsList().Skip(loader.GetCurrentLevelIndex() % loader.GetLevelsCountPerBundle());

    IEnumerable<BaseLevelData> Open(IEnumerable<BaseLevelData> levels) => levels.Where(level => !saveLevelsController.IsLevelCompleted(level.GetLevelId()));
}
