using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.QuoteChoice;

[StoredAs("Zarnock.Events.QuoteChoiceStorageModel")]
public sealed class QuoteChoiceStorageModel : BinaryDataModel<QuoteChoiceStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>The text of the custom data, once somebody has read it.</summary>
    public QuoteChoiceEventCustomData? CustomData { get; set; }

    /// <summary>What the reels showed before the last draw.</summary>
    public EQuoteChoiceMood LastMood { get; set; } = EQuoteChoiceMood.None;
    public EQuoteChoiceLength LastLength { get; set; } = EQuoteChoiceLength.None;

    public QuoteChoiceCurrentLevelData CurrentLevelData => Data.CurrentLevelData;

    /// <summary>The reels have stopped on a level that is still to be won.</summary>
    public bool IsLevelWaiting => !CurrentLevelData.IsEmpty && !GetLevelData(CurrentLevelData.BundleId).IsCompletedInTier;

    public QuoteChoiceStorageLevelData GetLevelData(string bundleId) =>
        Data.ProgressDictionary.TryGetValue(bundleId, out var theme) ? theme : Data.ProgressDictionary[bundleId] = new() { BundleId = bundleId };

    public void SetCurrentLevelData(QuoteChoiceCurrentLevelData level)
    {
        Data.CurrentLevelData = level;
        Save();
    }

    /// <summary>What is read from now on is for this run. One that was prepared before it and never begun has no more say.</summary>
    public void Prepare(EventScheduleData entry)
    {
        if (Data.CurrentEventId != entry.EventId) Data.CurrentEventId = "";
        SetCustomDataJson(entry.CustomData);
    }

    public void SetCustomDataJson(string? json)
    {
        (Data.CustomDataJson, CustomData) = (json ?? "", null);
        Save();
    }

    /// <summary>The reels keep showing the level until the event's panel has counted it.</summary>
    public void CompleteCurrentLevel()
    {
        var theme = GetLevelData(CurrentLevelData.BundleId);
        theme.IsCompletedInTier = theme.ExcludeInGeneration = true;
        theme.CompletedMoods.Add(CurrentLevelData.Mood);
        theme.CompletedLengths.Add(CurrentLevelData.Length);
        Data.ProgressData = new();
        Data.TierCompletedLevels++;
        Data.AllCompletedLevelsInBundle++;
        Data.AllCompletedLevels++;
        Save();
    }

    /// <summary>All themes come again, but not the moods and lengths that were won in them.</summary>
    public void CompleteTier()
    {
        (Data.CurrentTier, Data.TierCompletedLevels) = (Data.CurrentTier + 1, 0);
        foreach (var theme in Data.ProgressDictionary.Values) theme.IsCompletedInTier = false;
        Save();
    }

    /// <summary>Forgets the run, but not what the player has learned and won in all.</summary>
    public void ResetAllData()
    {
        Persistence = new QuoteChoiceStorage
        {
            CurrentInkCount = 0,
            AllCompletedLevels = Data.AllCompletedLevels,
            IsInfoPanelShowed = Data.IsInfoPanelShowed,
            IsFingerTutorialShowed = Data.IsFingerTutorialShowed,
        };
        CustomData = null;
        Save();
    }
}
