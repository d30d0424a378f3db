using Zarnock.Engine;

namespace Zarnock.Game.Features.DailyTasks;

[Unfinished("there are no daily tasks yet")]
public sealed class DailyTaskProvider
{
    public bool IsDailyTaskEnabled => false;
}
