using Zarnock.Game.Analytics;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events;

/// <summary>Knows the chapter that is played in a mode with chapters.</summary>
public interface IEventChapterSource
{
    ELevelMode LevelMode { get; }
    string GetCurrentChapterName();
}

/// <summary>Events whose currency is the number of the player's level in them.</summary>
public interface IEventLevelNumbers
{
    EEventCategory Category { get; }
    void SetCurrentEventNumber(string eventName, int levelIndex);
    void AddCurrentEventNumber(string eventName, int levelCount);
}

/// <summary>Tells with every report how the player's events stand.</summary>
public sealed class EventDefaultParametersProvider(
    LevelModeProvider levelModeProvider, EventsModuleDataProvider events, List<IEventChapterSource> chapters) : AbstractAnalyticsDefaultParamsProvider
{
    public override void FillParameters(IAnalyticsParamWriter writer)
    {
        var mode = levelModeProvider.GetCurrentLevelMode();
        writer.Add("currency_event_current_state", $"{events.GetFirstCurrencyEvent()?.GetAnalyticsCurrentCurrencyCount()}");
        writer.Add("is_event_in_progress", events.IsAnyEventInProgress() ? "true" : "false");
        writer.Add("current_event_id", string.Join(", ", events.GetCurrentEvents().Select(data => data.EventId)));
        writer.Add("chapter_id", chapters.Find(source => source.LevelMode == mode)?.GetCurrentChapterName() ?? "");
    }
}
