using Zarnock.Game.Events;

namespace Zarnock.Game.Meta;

/// <summary>
/// In another language levels may have other texts. Those in progress that have begin anew when they are next taken up; where the save doesn't tell its
/// text, as in older versions, that can't be found out then, and it begins anew now, without what was picked up on it.
/// </summary>
public sealed class SaveLevelsClearAfterChangeLocalizationProcessor(
    LevelsSaveStorageModel levelsSaveStorageModel, LevelRecords levelRecords, EventCurrencyController eventCurrencyController)
{
    public void ClearSavesAfterChangeLocalization()
    {
        foreach (var (id, save) in levelsSaveStorageModel.Data.SaveLevelsData.ToArray())
            if (save is { IsCompleted: false, LevelTextEncrypted: "" }) ClearSave(id);
        levelsSaveStorageModel.Save();
    }

    void ClearSave(string levelId)
    {
        levelRecords.Forget(levelId);
        eventCurrencyController.ResetClaimedCurrency(levelId);
    }
}
