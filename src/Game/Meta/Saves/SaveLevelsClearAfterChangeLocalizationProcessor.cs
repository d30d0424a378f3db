using Zarnock.Game.Events;

namespace Zarnock.Game.Meta;

/// <summary>In another language the levels have other texts: those in progress begin anew, without what was picked up on them.</summary>
public sealed class SaveLevelsClearAfterChangeLocalizationProcessor(
    LevelsSaveStorageModel levelsSaveStorageModel, EventCurrencyController eventCurrencyController)
{
    public void ClearSavesAfterChangeLocalization()
    {
        foreach (var (id, save) in levelsSaveStorageModel.Data.SaveLevelsData.ToArray())
            if (!save.IsCompleted) ClearSave(id);
        levelsSaveStorageModel.Save();
    }

    void ClearSave(string levelId)
    {
        levelsSaveStorageModel.Data.SaveLevelsData.Remove(levelId);
        eventCurrencyController.ResetClaimedCurrency(levelId);
    }
}
