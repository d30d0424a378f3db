using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Meta;

/// <summary>One figure.</summary>
public abstract class BaseStatisticsItemWidget : UiComponent
{
    [Wired] internal Glyphora m_countText = null!;

    protected abstract string CountText { get; }

    public virtual bool CanShow() => true;

    public void ShowWidget()
    {
        Node.ActiveSelf = CanShow();
        if (Node.ActiveSelf) m_countText.Text = CountText;
    }

    protected static string Number(int count) => count.ToString(CultureInfo.InvariantCulture);
}

public abstract class DefaultStatisticsItemWidget : BaseStatisticsItemWidget
{
    [Inject] readonly StatisticsStorageModel m_statisticsStorageModel = null!;

    protected Statistics Statistics => m_statisticsStorageModel.Data.Statistics;
}

public sealed class DefaultNumberStatisticsItemWidget(Func<Statistics, int> count) : DefaultStatisticsItemWidget
{
    protected override string CountText => Number(count(Statistics));
}

public sealed class DefaultTimerStatisticsItemWidget(Func<Statistics, float> seconds) : DefaultStatisticsItemWidget
{
    protected override string CountText => TimeConverterUtil.ConvertToTimer(TimeSpan.FromSeconds(seconds(Statistics)));
}

/// <summary>Some level was timed.</summary>
public sealed class TimeBlockShowCondition : BaseStatisticsShowCondition
{
    [Inject] readonly StatisticsStorageModel m_statisticsStorageModel = null!;

    public override bool CanShow() => m_statisticsStorageModel.Data.Statistics is { BestLevelTime: > 0, AverageTime: > 0 };
}

/// <summary>There is something to count.</summary>
public sealed class BegunShowCondition(Func<Statistics, int> count) : BaseStatisticsShowCondition
{
    [Inject] readonly StatisticsStorageModel m_statisticsStorageModel = null!;

    public override bool CanShow() => count(m_statisticsStorageModel.Data.Statistics) > 0;
}
