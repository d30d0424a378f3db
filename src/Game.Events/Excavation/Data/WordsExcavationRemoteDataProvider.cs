using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Finds what a run costs and gives.</summary>
public sealed class WordsExcavationRemoteDataProvider(WordsExcavationConfig config, WordsExcavationLifetimeController lifetime, ICompletedLevelsCountProvider levels)
{
    public bool IsEventEnabled => config.RemoteData?.IsEventEnabled == true;

    /// <summary>It is switched on, and the player has come far enough for it.</summary>
    public bool IsUnlocked => IsEventEnabled && levels.GetCompletedLevelsCount() >= config.RemoteData!.CompletedLevesCountToUnlock;

    public IReadOnlyList<WordsExcavationEventData> EventsSettings => config.RemoteData?.EventsSettings ?? [];

    public WordsExcavationEventData? GetEventData(string eventId)
    {
        // The offer's timer asks each second, also in a level: this takes no memory.
        var runs = EventsSettings;
        for (var i = 0; i < runs.Count; i++)
            if (runs[i].EventId == eventId) return runs[i];
        return null;
    }

    /// <summary>Null while none runs.</summary>
    public WordsExcavationEventData? GetCurrentEventData()
    {
        if (lifetime.EventId == "" || !IsEventEnabled) return null;
        var data = GetEventData(lifetime.EventId);
        if (data is null) WordsExcavationLogger.Crash($"Current event data is null, reason: remote config is not contains event with id: {lifetime.EventId}");
        return data;
    }
}

public sealed class WordsExcavationInterstitialCooldownProvider(WordsExcavationConfig config) : IInterstitialCooldownProvider
{
    public IReadOnlyList<InterstitialAdCooldownData> GetCooldowns() => config.InterstitialCooldownData.InterstitialAdCooldownDataList;

    public IReadOnlyList<InLevelInterstitialAdCooldownData> GetInLevelCooldowns() => config.InterstitialCooldownData.InLevelInterstitialAdCooldownDataList;
}
