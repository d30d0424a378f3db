using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Tells how far the player is in the levels with pictures, and how far the campaign lets them go.</summary>
public sealed class PictureCluesDataProvider(PictureCluesRemoteConfig config, PictureCluesStorageModel storageModel, ILevelModeInfoProvider levelModeInfoProvider)
{
    public bool IsModuleEnabled => config.RemoteData.IsEnabled;
    public bool IsLevelInProgress => storageModel.Data.IsLevelInProgress;

    int CompletedEndlessLevels => levelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetCurrentLevelNumber() - 1;

    public static string GetPictureName(int levelIndex) => $"{levelIndex}-min";

    public EPictureCluesHandTutorialType GetHandTutorialType() => config.RemoteData.HandTutorialType;

    public int GetCurrentLevelIndex() => storageModel.Data.CurrentLevelIndex;

    public string GetCurrentPictureName() => GetPictureName(GetCurrentLevelIndex());

    /// <summary>How many are unlocked.</summary>
    public int GetCurrentMaxLevelsCount() =>
        config.RemoteData.UnlockLevelData.Where(step => step.EndlessLevelNumber <= CompletedEndlessLevels).Sum(step => step.UnlockLevelsCount);

    /// <summary>Levels of the campaign until more are unlocked; below 1 when no more will be.</summary>
    public int GetLevelsCountToNextBundle() =>
        (config.RemoteData.UnlockLevelData.Find(step => step.EndlessLevelNumber > CompletedEndlessLevels)?.EndlessLevelNumber ?? 0) - CompletedEndlessLevels;
}
