using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Duels;

[StoredAs("Project.SourceCode.EventsModule.DuelTowers.DuelTowersStorageModel")]
public sealed class DuelTowersStorageModel : BinaryDataModel<DuelTowersStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    public DuelTowersProgressData ProgressData => Data.ProgressData;

    /// <summary>Read from its JSON once; not saved.</summary>
    public DuelTowersEventCustomData? CustomData { get; set; }

    /// <summary>For developers: stretches each pause of the opponent. Not saved.</summary>
    public float BotDebugSpeedMultiplier { get; set; } = 1;

    public void SetCustomDataJson(string json)
    {
        if (json == Data.CustomDataJson) return;
        (Data.CustomDataJson, CustomData) = (json, null);
        Save();
    }

    /// <summary>Forgets the run. What is known of the player stays.</summary>
    public void ResetAllData()
    {
        ResetProgress();
        (Data.CustomDataJson, Data.CurrentEventId) = ("", "");
        Save();
    }

    /// <summary>A run begins at the foot of its first tower, however the one before has ended.</summary>
    public void BeginRun(string eventId)
    {
        if (eventId == Data.CurrentEventId) return;
        ResetProgress();
        Data.CurrentEventId = eventId;
        Save();
    }

    void ResetProgress()
    {
        Data.LevelsData.Clear();
        ProgressData.Reset();
        (Data.CompletedLevelsCountInBundle, Data.IsPreviewAnimationPlayed, CustomData) = (0, false, null);
    }
}
