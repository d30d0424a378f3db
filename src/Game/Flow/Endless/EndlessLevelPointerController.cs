using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

/// <summary>
/// Decides which level of the campaign comes next. A lost level may be put off; when no new ones are left, those that were put off come again.
/// </summary>
public sealed class EndlessLevelPointerController(
    EndlessStorageModel endlessStorageModel, ChangeLevelOnDefeatRemoteConfig changeLevelOnDefeatRemoteConfig,
    EndlessLevelsCountProvider endlessLevelsCountProvider, LevelSegmentationStorageModel levelSegmentationStorageModel,
    PersistentLevelsController persistentLevelsController, EndlessRemoteLevelsLoader levelsLoader) : IPreLoadInit, ILateDisposable
{
    EndlessStorage Storage => endlessStorageModel.Data;

    public int Order => -101;

    public void PostLoadInit()
    {
        if (Storage.CurrentLevelPointer.Value < 0) Storage.CurrentLevelPointer.Value = Storage.CurrentLevelIndex.Value;
        endlessLevelsCountProvider.OnLevelCountChanged += OnLevelCountChanged;
    }

    public void LateDispose() => endlessLevelsCountProvider.OnLevelCountChanged -= OnLevelCountChanged;

    public bool IsChangeLevelOnDefeatEnabled =>
        changeLevelOnDefeatRemoteConfig.ChangeLevelOnDefeatData is { IsEnabled: true } data && Storage.CurrentLevelNumber >= data.LevelToAvailable;

    /// <summary>There is a level that could take the place of the current one.</summary>
    public bool HasOtherLevel => HasLevel(NewestPlace) || Storage.FailedLevelIndexesList.Exists(place => place != Storage.CurrentLevelPointer.Value);

    int NewestPlace => Math.Max(Storage.LastMaxLevelPointer.Value, Storage.CurrentLevelPointer.Value + 1);

    /// <summary>Moves on after a level.</summary>
    public void IncreaseLevelPointer()
    {
        var newest = Storage.LastMaxLevelPointer.Value = NewestPlace;
        if (HasLevel(newest))
        {
            ForgetDefeat();
            Storage.CurrentLevelPointer.Value = newest;
        }
        else if (Storage.FailedLevelIndexesList is [var putOff, ..])
        {
            Storage.RemoveLevelIndexToFailed(putOff);
            Storage.CurrentLevelPointer.Value = putOff;
            // Its bundle was never fetched in a language that was chosen since.
            if (!levelsLoader.IsBundleLoaded()) levelsLoader.TryLoadBundle("auto").Forget();
        }
        else Storage.CurrentLevelPointer.Value = newest;
        endlessStorageModel.Save();
    }

    /// <summary>Puts a lost level off, if that is wanted.</summary>
    public void TryIncreaseLevelPointer()
    {
        if (!IsChangeLevelOnDefeatEnabled) return;
        if (Storage.IncreasePointerRequiredLevelId != "")
        {
            levelSegmentationStorageModel.Data.LevelCodeTypeDictionary.Remove(Storage.IncreasePointerRequiredLevelId);
            levelSegmentationStorageModel.Save();
        }
        Storage.AddLevelIndexToFailed(Storage.CurrentLevelPointer.Value);
        ForgetDefeat();
        // They belong to the level that is put off.
        Storage.AttemptsCount = Storage.RevivesCount = 0;
        IncreaseLevelPointer();
    }

    bool HasLevel(int place) => endlessLevelsCountProvider.GetMaxLevelsCount() is > 0 and var count ? place < count : persistentLevelsController.HasPersistentLevels();

    void ForgetDefeat() => (Storage.IsIncreasePointerRequired, Storage.IncreasePointerRequiredLevelId) = (false, "");

    /// <summary>The game ended before the player had decided about a lost level.</summary>
    void OnLevelCountChanged()
    {
        if (Storage.IsIncreasePointerRequired) TryIncreaseLevelPointer();
    }
}
