using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.AdaptiveChest;

[StoredAs("Project.SourceCode.EventsModule.AdaptiveChest.AdaptiveChestStorageModel")]
public sealed class AdaptiveChestStorageModel : BinaryDataModel<AdaptiveChestStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public AdaptiveChestActivityData ActivityData => Data.ActivityData;

    /// <summary>Forgets the run, not its chain. Not saved yet.</summary>
    public void ResetData()
    {
        Data.CurrentEventId = "";
        Data.WatchRwHintCount = Data.WatchRwReviveCount = Data.WatchRwWinCount = Data.UsedHintsCount = 0;
    }
}
