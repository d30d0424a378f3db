using Zarnock.Engine;

namespace Zarnock.Game.Meta;

/// <summary>In another language the levels have other texts: those in progress begin anew.</summary>
[Unfinished("Event currency that was claimed on such a level is to be taken back.")]
public sealed class SaveLevelsClearAfterChangeLocalizationProcessor(LevelsSaveStorageModel levelsSaveStorageModel)
{
    public void ClearSavesAfterChangeLocalization()
    {
        var saves = levelsSaveStorageModel.Data.SaveLevelsData;
        foreach (var (id, save) in saves.ToArray())
            if (!save.IsCompleted) saves.Remove(id);
        levelsSaveStorageModel.Save();
    }
}
