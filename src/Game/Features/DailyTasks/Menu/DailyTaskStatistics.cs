/*
 * Puts together a statistics card with three counters, and holds the small classes behind it.
 * Create pairs a condition for the card with one widget for each counter. The widgets keep no
 * number of their own: Count asks the provider or the stored data each time it is read.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>The card of the daily tasks among the player's statistics.</summary>
static class DailyTaskStatistics
{
    public static StatisticsBlockWidget Create() => StatisticsBlocks.Block("tasks.title", "spark", Kit.Gold, new DailyTaskShowCondition(),
        StatisticsBlocks.Item("statistics.done", new DailyTaskCompletedTaskStatisticsItemWidget()),
        StatisticsBlocks.Item("statistics.secrets", new DailyTaskCompletedLevelStatisticsItemWidget()),
        StatisticsBlocks.Item("IQ", new DailyTaskIqStatisticsItemWidget()));
}

public sealed class DailyTaskShowCondition : BaseStatisticsShowCondition
{
    [Inject] readonly DailyTaskProvider m_provider = null!;

    public override bool CanShow() => m_provider.IsDailyTaskEnabledAndUnlocked;
}

public sealed class DailyTaskCompletedTaskStatisticsItemWidget : BaseStatisticsItemWidget
{
    [Inject] readonly DailyTaskStorageModel m_storageModel = null!;

    /// <summary>
    /// Taken straight from the stored data, while the other two counters go through the provider.
    /// </summary>
    protected override int Count => m_storageModel.Data.TasksCompleted;
}

/// <summary>Secret levels.</summary>
public sealed class DailyTaskCompletedLevelStatisticsItemWidget : BaseStatisticsItemWidget
{
    [Inject] readonly DailyTaskProvider m_provider = null!;

    protected override int Count => m_provider.GetCompletedLevelsCount();
}

public sealed class DailyTaskIqStatisticsItemWidget : BaseStatisticsItemWidget
{
    [Inject] readonly DailyTaskProvider m_provider = null!;

    protected override int Count => m_provider.GetCurrentIq();

    /// <summary>
    /// Repeats the card's own condition for this one counter; the other two leave CanShow as their
    /// base class has it.
    /// </summary>
    public override bool CanShow() => m_provider.IsDailyTaskEnabledAndUnlocked;
}
