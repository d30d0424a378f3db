using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

public sealed class RemoveLetterAfterRestartRemoteConfig : RemoteConfig
{
    [field: RemoteJSONFieldGrowthbook("remove_letter_after_restart_remote_data", typeof(RemoveLetterAfterRestartData))]
    public RemoveLetterAfterRestartData RemoteData { get; set; } = new();
}

/// <summary>Knows in which levels even the given letters are hidden when the level is begun anew.</summary>
public sealed class RemoveLetterAfterRestartDataProvider(
    RemoveLetterAfterRestartRemoteConfig config, RemoveLetterAfterRestartStorageModel storageModel, LevelModeProvider levelModeProvider,
    ILevelModeInfoProvider levelModeInfoProvider, LostLevels lostLevels)
{
    /// <summary>In the level that is played. One that is put off comes again when nobody remembers its letters any more, and so keeps them.</summary>
    public bool IsEnabled() => config.RemoteData is { IsEnabled: true } data
        && levelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount() >= data.LevelToAvailable
        && data.AvailableLevelModes.Contains(levelModeProvider.GetCurrentLevelMode())
        && (data.AvailableDifficulties is [] || LevelDataProvider.CurrentData?.GetCurrentLevelVariant() is { } level && data.AvailableDifficulties.Contains(level.Difficulty))
        && !lostLevels.IsPutOff(LevelDataProvider.CurrentData);

    public int GetMinCharactersToTrigger() => config.RemoteData.MinCharactersToTrigger;

    public bool IsNeedRemoveCharactersOnLevel(string levelId, int subLevelIndex) => IsEnabled() && storageModel.Find(levelId, subLevelIndex) is { IsLetterNeedRemove: true };

    /// <summary>The same for the stage at which a level is.</summary>
    public bool IsNeedRemoveCharactersOnLevel(BaseLevelData? level) => level is not null && IsNeedRemoveCharactersOnLevel(level.GetLevelId(), StageOf(level));

    /// <summary>The player has not seen yet how they are hidden.</summary>
    public bool IsNeedPlayAnimation(string levelId, int subLevelIndex) => IsEnabled() && storageModel.Find(levelId, subLevelIndex) is { IsRemoveAnimationPlayed: false };

    internal static int StageOf(BaseLevelData? level) => level?.GetCurrentLevelVariant()?.CurrentSubLevelIndex ?? 0;
}
