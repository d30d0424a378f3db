using Zarnock.Engine.Composition;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The hours count from the start of the next run, or from the morning after a start at night.</summary>
public sealed class WordsExcavationHoursAfterStartFireTime(int hoursAfterStart = 1) : ShiftFireTimeData
{
    [Inject] Container Container { get; set; } = null!;

    protected override DateTime? Target =>
        Container.Create<EventStartedFireTime>(WordsExcavationConstants.Ids.EventName).GetFireTime() is var start && start != DateTime.MinValue
            ? start.AddHours(hoursAfterStart)
            : null;
}
