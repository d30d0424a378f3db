using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>
/// Knows where a new player stands in the guided start: a welcome, three levels that teach, and a farewell. It has no count of its own. The three
/// stand in for the first levels of the campaign; the welcome comes before level 1, and the farewell before level 4.
/// </summary>
public sealed class GameplayTutorialProvider(
    PersistentLevelsConfig persistentLevelsConfig,
    LocalizationStorageModel localizationStorageModel,
    GameplayTutorialConfig config,
    ILevelModeInfoProvider levelModeInfoProvider,
    IContentLoaderCore contentLoader,
    GameplayTutorialDataModel dataModel)
{
    /// <summary>Up to this level mistakes are not shown, and so can't end it.</summary>
    const int LastForgivingLevel = 2;

    GameplayTutorialRemoteData Remote => config.RemoteData;
    int LevelNumber => levelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetCurrentLevelNumber();
    int FinishLevelNumber => config.LocalData.TutorialLevelsCount + 1;
    string ArchiveName => Remote.LevelsFileName + Remote.LevelsBundleFileFormat;

    /// <summary>The place of the present level in a list of them: 0 is the welcome.</summary>
    public int Position => LevelNumber == 1 && !dataModel.Data.IsSpecialLevelShown ? 0 : LevelNumber;

    public bool IsTutorialNeedToShow() => NeedShowMenuTutorial() && !dataModel.Data.IsTutorialFinishShown;

    /// <summary>Also after the farewell, until a level of the campaign is won.</summary>
    public bool NeedShowMenuTutorial() => Remote.IsEnabled && LevelNumber <= FinishLevelNumber;

    public bool NeedHighlightCells() => Remote.IsEnabled && Position == 1;
    public bool NeedShowMistakesTutorial() => LevelNumber < FinishLevelNumber;
    public bool IsFinishTutorialLevel() => LevelNumber == FinishLevelNumber;
    public bool CanShowRevivePopup() => LevelNumber > LastForgivingLevel;

    /// <summary>From 1 on. The first two levels that teach share the 2.</summary>
    public int GetTutorialNumber() => LevelNumber == 1 ? Position + 1 : LevelNumber;

    public float GetShowFiledDelay() =>
        (dataModel.IsLevelRestart ? config.LocalData.RestartShowFieldDelay : config.LocalData.ShowFieldDelay).ElementAtOrDefault(GetTutorialNumber() - 1);

    public GameplayTutorialLocalData GetLocalData() => config.LocalData;

    public string GetRemoteTutorialBundlePath() => $"{Remote.LevelsLoadUrl}/{Remote.LevelsVersion}/{ArchiveName}";

    public string GetLocalTutorialsPath() => Folders.PathInside(Path.Combine(Folders.Persistent, "remoteLevels", "Tutorial"), Remote.LevelsVersion);

    public string GetLocalTutorialArchivePath() => Folders.PathInside(GetLocalTutorialsPath(), ArchiveName);

    public string GetLocalTutorialPath() =>
        Folders.PathInside(GetLocalTutorialsPath(), $"{localizationStorageModel.LevelsLanguage}/{Remote.LevelsFileName}{Remote.LevelsFileFormat}");

    public bool IsTutorialLevelsLoaded() => File.Exists(GetLocalTutorialPath());

    public PersistentLevelsConfig.LevelData? GetLocalLevelDataForCurrentLanguage() =>
        persistentLevelsConfig.TutorialLevelsData.Find(data => data.Language.ToString() == localizationStorageModel.LevelsLanguage);

    /// <summary>The present level, from the content server or else from what came with the program. Null when neither has it.</summary>
    public async Task<LevelVariant?> GetLevelVariant() =>
        await new RemoteTutorialLevelLoader(this, contentLoader).LoadCurrentTutorialLevel()
        ?? await new LocalTutorialLevelLoader(this).LoadCurrentTutorialLevel();
}
