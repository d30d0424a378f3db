using Zarnock.Engine.Composition;
using Zarnock.Game.Features.DailyTasks;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Thematic;

public abstract class ThematicsTaskBehaviour<TSignal> : EventTaskBehaviour<TSignal> where TSignal : class
{
    [Inject] protected ThematicsEventController Books { get; private set; } = null!;

    /// <summary>The book that was opened last, unless its time is up and another has come.</summary>
    protected override string? EventName => Books.GetCurrentThematicsEventName() is var opened && Events.IsEventStartedByName(opened)
        ? opened
        : Events.GetEventByCategory(Books.Category)?.EventName ?? opened;

    public override bool CanRunTask() => Books.IsAnyEventActive() && LastsUntilTomorrow(Books.GetEventEndDateTime());
}

public sealed class CompleteThematicsLevelsTaskBehaviour : ThematicsTaskBehaviour<LevelCompletedSignal>
{
    public override string GetAnalyticsId() => $"{MaxCount}_thematics_levels";

    public override bool CanRunTask() => base.CanRunTask() && Books.GetCurrentLevelsLeftCount() >= MaxCount;

    protected override bool Counts(LevelCompletedSignal signal) => signal.LevelMode == ELevelMode.ThematicEvent;
}

public sealed class CompleteThematicsChaptersTaskBehaviour : ThematicsTaskBehaviour<CompleteThematicsEventChapterSignal>
{
    /// <summary>A chapter that is all but done would be no task.</summary>
    const int LevelsLeftInChapter = 3;

    public override string GetAnalyticsId() => $"{MaxCount}_pictures_open";

    public override bool CanRunTask()
    {
        if (!base.CanRunTask()) return false;
        var chapter = Books.CalculateCurrentChapterNumber();
        return Books.GetMaxChaptersNumber() - chapter + 1 >= MaxCount
            && Books.GetSumLevelsFromChapters(0, chapter - 1) - Books.GetCurrentCompletedLevelsCount() >= LevelsLeftInChapter;
    }
}
