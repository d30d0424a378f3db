using Zarnock.Game.Board;
using Zarnock.Game.Play;

namespace Zarnock.Game.Meta;

/// <summary>Keeps levels in progress, and tells which levels and bundles are completed.</summary>
public sealed class SaveLevelsController(LevelsSaveStorageModel levelsSaveStorageModel) : IAnalyticsEventClearParametersProvider
{
    LevelsSaveStorage Storage => levelsSaveStorageModel.Data;

    public bool IsExistSaveLevelData(string levelId) => Storage.SaveLevelsData.ContainsKey(levelId);

    /// <summary>Null for a level that was not begun.</summary>
    public SaveLevelData? GetSaveLevelData(string levelId) => Storage.SaveLevelsData.GetValueOrDefault(levelId);

    public void SaveLevelData(SaveLevelData saveLevelData)
    {
        Storage.SaveLevelsData[saveLevelData.LevelID] = saveLevelData;
        levelsSaveStorageModel.Save();
    }

    public void RemoveLevelData(string levelID)
    {
        if (Storage.SaveLevelsData.Remove(levelID)) levelsSaveStorageModel.Save();
    }

    /// <summary>These cells are about to be opened one after another. If the process is killed meanwhile, the rest open when the level is taken up again.</summary>
    public void Promise(string levelId, IEnumerable<CellController> cells)
    {
        if (GetSaveLevelData(levelId) is not { } save) return;
        save.PromisedCells = [.. cells.Where(static cell => !cell.IsCompleted()).Select(static cell => cell.Data.Index)];
        levelsSaveStorageModel.Save();
    }

    public void KeepUndecided(string levelId)
    {
        if (GetSaveLevelData(levelId) is not { } save) return;
        save.IsUndecided = true;
        levelsSaveStorageModel.Save();
    }

    public IEnumerable<string> UndecidedLevels => Storage.SaveLevelsData.Values.Where(static save => save.IsUndecided).Select(static save => save.LevelID);

    public void ClearParameters(string levelId) => RemoveLevelData(levelId);

    public bool IsLevelCompleted(string levelId) => GetSaveLevelData(levelId) is { IsCompleted: true } || Storage.CompletedLevelsIdList.Contains(levelId);

    /// <summary>True also when the id is only the beginning of a completed one: bundles are stored with more in their names than they are asked for.</summary>
    public bool IsBundleCompleted(string bundleId) => Storage.CompletedBundlesIdList.Exists(id => id.StartsWith(bundleId, StringComparison.Ordinal));

    public void SaveCompletedLevel(string levelId)
    {
        Storage.SaveLevelsData.Remove(levelId);
        if (!Storage.CompletedLevelsIdList.Contains(levelId)) Storage.CompletedLevelsIdList.Add(levelId);
        levelsSaveStorageModel.Save();
    }

    public void SaveCompletedBundle(string bundleId)
    {
        if (!Storage.CompletedBundlesIdList.Contains(bundleId)) Storage.CompletedBundlesIdList.Add(bundleId);
        levelsSaveStorageModel.Save();
    }

    public List<string> GetCompletedLevelsIdList() => Storage.CompletedLevelsIdList;
}
