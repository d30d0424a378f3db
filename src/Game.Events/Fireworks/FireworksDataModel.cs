using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Fireworks;

[StoredAs("Zarnock.Events.FireworksDataModel")]
public sealed class FireworksDataModel : BinaryDataModel<FireworksStorageData>, IAutoBindDataModel, IAutoLoadDataModel
{
    public bool IsTournamentStarted => !string.IsNullOrWhiteSpace(Data.EventId);

    /// <summary>Saves, if that is news.</summary>
    public void SetLevelActivated(string levelId, bool isActivated)
    {
        if (Data.ActivatedLevels.Contains(levelId) == isActivated) return;

        if (isActivated) Data.ActivatedLevels.Add(levelId);
        else Data.ActivatedLevels.Remove(levelId);
        Save();
    }

    /// <summary>Forgets the run.</summary>
    public void ResetData()
    {
        Persistence = new FireworksStorageData { IsTutorialHasShown = Data.IsTutorialHasShown, DebugData = Data.DebugData };
        Save();
    }
}
