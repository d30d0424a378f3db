using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Events;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Features.DailyTasks;

// The tasks of events. They are given only when the event lasts the day out.

public abstract class EventTaskBehaviour<TSignal> : BaseDailyTaskBehavior<BaseDailyTaskData, TSignal> where TSignal : class
{
    [Inject] protected EventsModuleDataProvider Events { get; private set; } = null!;
    [Inject] protected ThematicsEventController Thematics { get; private set; } = null!;
    [Inject] GameTime Time { get; set; } = null!;

    protected bool IsThematicEventLasting => Thematics.IsAnyEventActive() && LastsUntilTomorrow(Thematics.GetEventEndDateTime());

    protected virtual string? EventName => Thematics.GetCurrentThematicsEventName();

    protected bool LastsUntilTomorrow(DateTime utcEnd) => Time.LocalNow + (utcEnd - Time.UtcNow) >= Time.LocalNow.Date.AddDays(1);

    protected override object[] GetDescriptionFormatElements() => [EventName is { } name ? Terms.Translate(Events.GetTitleKey(name)) : " "];
}

public sealed class CompleteThematicsLevelsTaskBehaviour : EventTaskBehaviour<LevelCompletedSignal>
{
    public override string GetAnalyticsId() => $"{MaxCount}_thematics_levels";

    public override bool CanRunTask() => IsThematicEventLasting && Thematics.GetCurrentLevelsLeftCount() >= MaxCount;

    protected override bool Counts(LevelCompletedSignal signal) => signal.LevelMode == ELevelMode.ThematicEvent;
}

public sealed class CompleteThematicsChaptersTaskBehaviour : EventTaskBehaviour<CompleteThematicsEventChapterSignal>
{
    /// <summary>A chapter that is all but done would be no task.</summary>
    const int LevelsLeftInChapter = 3;

    public override string GetAnalyticsId() => $"{MaxCount}_pictures_open";

    public override bool CanRunTask()
    {
        if (!IsThematicEventLasting) return false;
        var chapter = Thematics.CalculateCurrentChapterNumber();
        return Thematics.GetMaxChaptersNumber() - chapter + 1 >= MaxCount
            && Thematics.GetSumLevelsFromChapters(0, chapter - 1) - Thematics.GetCurrentCompletedLevelsCount() >= LevelsLeftInChapter;
    }
}

public sealed class EventCurrencyTaskBehaviour : EventTaskBehaviour<EventCurrencyCollectedSignal>
{
    /// <summary>It keeps its name when the event is over.</summary>
    protected override string? EventName => field ??= Events.GetFirstCurrencyEvent()?.EventName;

    public override string GetAnalyticsId() => $"{MaxCount}_event_currency";

    public override bool CanRunTask() => Events.GetAllActiveCurrencyEvents() is [_, ..] running
        && running.Sum(data => data.MaxCurrency - data.GetCurrentCurrencyCount()) >= MaxCount && LastsUntilTomorrow(running.Max(data => data.EndDateTime));

    protected override int GetAmount(EventCurrencyCollectedSignal signal) => signal.Count;
}
