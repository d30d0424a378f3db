using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Excavation;

public sealed class WordsExcavationStartEventBehaviour(
    WordsExcavationRemoteDataProvider remoteData, WordsExcavationSettingsRemoteDataProvider settings, IEventModule eventModule) : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        if (!remoteData.IsUnlocked) return;
        if (FindMissing(entry.EventId) is { } missing) WordsExcavationLogger.Crash($"Event start failed: {missing} not found in remote config for event {entry.EventId}.");
        else base.TryStartEvent(entry);
    }

    public override void TryStartForceEvent(EventScheduleData entry, bool isDebug)
    {
        if (!isDebug || TryBorrowRun(entry)) base.TryStartForceEvent(entry, isDebug);
    }

    protected override int GetPriority() => 0;

    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => true;

    /// <summary>What it gives stands in its own settings.</summary>
    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return true;
    }

    string? FindMissing(string eventId) =>
        remoteData.GetEventData(eventId) is not { } run ? "event parameters"
        : settings.GetSettings(run.SettingsId) is not { } set ? "event settings"
        : settings.GetExcavationData(set) is null ? $"event settings for language {settings.Language}"
        : null;

    /// <summary>A developer's run needs the id of one that the settings know, even if the player has had that.</summary>
    bool TryBorrowRun(EventScheduleData entry)
    {
        if (Storage.Data.IsEventStarted(entry.EventId) || remoteData.EventsSettings is not { Count: > 0 } runs) return false;
        entry.EventId = (remoteData.GetEventData(entry.EventId) ?? runs.Random()).EventId;
        if (Events.GetEventByCategory(EEventCategory.WordsExcavation) is { } running) eventModule.FinishEvent(running.EventId, sendCompletedEvent: false);
        Storage.Data.CompletedEvents.Remove(entry.EventId);
        Storage.Save();
        return true;
    }
}

/// <summary>Gives the player the pickaxes with which a run begins.</summary>
public sealed class WordsExcavationWelcome(
    SignalBus signals, WordsExcavationRemoteDataProvider remoteData, WordsExcavationDataModel model, GetItemAnalyticsService itemAnalytics,
    WordsExcavationAnalytics analytics) : IInitializable
{
    public void Initialize() => signals.Subscribe<EventStartedSignal>(OnEventStarted);

    void OnEventStarted(EventStartedSignal signal)
    {
        if (signal.EventName != WordsExcavationConstants.Ids.EventName) return;
        if (remoteData.GetEventData(signal.EventId) is not { } run)
        {
            WordsExcavationLogger.Crash($"Can't find words excavation event settings in remote config for event with id {signal.EventId}");
            return;
        }
        model.SetCurrencyCount(run.StartCurrencyCount);
        analytics.SendStartStageEvent(signal.EventId);
        if (run.StartCurrencyCount > 0)
            itemAnalytics.SendGetItemAnalyticsEvent(WordsExcavationRewardsProvider.Pickaxes(run.StartCurrencyCount), ECostType.Free, "welcome_gift");
    }
}
