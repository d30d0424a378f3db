using Zarnock.Engine.Composition;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Excavation;

/// <summary>The hours count from the start of the next run, or from the morning after a start at night.</summary>
public sealed class WordsExcavationHoursAfterStartFireTime(int hoursAfterStart = 1) : FireTimeData
{
    [Inject] Container Container { get; set; } = null!;

    public override DateTime GetFireTime()
    {
        var start = Container.Create<EventStartedFireTime>(WordsExcavationConstants.Ids.EventName).GetFireTime();
        return start == DateTime.MinValue ? start : start.AddHours(hoursAfterStart);
    }
}
