using MemoryPack;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Ui.Popups;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class PopupStuckStorage
{
    /// <summary>When the popups of the stack had last been shown, in UTC.</summary>
    [HappenedAt, MemoryPackOrder(0)] public DateTime LastPopupsShowTime { get; set; }
}

[StoredAs("Zarnock.Popups.PopupStuckStorageModel")]
public sealed class PopupStuckStorageModel : BinaryDataModel<PopupStuckStorage>, IAutoBindDataModel, IAutoLoadDataModel;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class PopupsQueueStorageData
{
    /// <summary>When the last popup of a category was shown, in seconds of the player's clock.</summary>
    [MemoryPackOrder(0)] public Dictionary<PopupCategoryType, StoredTimestamp> LastPopupShowingTimeStamp { get; set; } = [];
}

[StoredAs("Zarnock.Popups.PopupsQueueDataModel")]
public sealed class PopupsQueueDataModel : BinaryDataModel<PopupsQueueStorageData>, IAutoBindDataModel, IAutoLoadDataModel
{
    static long Now => TimeExtensions.GetTimestampFromDate(Engine.Loop.GameHost.Current.Time.LocalNow);

    public void UpdateLastPopupShowingTime(PopupCategoryType category)
    {
        Data.LastPopupShowingTimeStamp[category] = Now;
        Save();
    }

    /// <summary>Also after a time that a clock which was ahead has noted.</summary>
    public bool IsCooldownExpired(PopupCategoryType category, int cooldownSeconds) =>
        !Data.LastPopupShowingTimeStamp.TryGetValue(category, out var last) || Now < last || Now - last >= cooldownSeconds;
}
