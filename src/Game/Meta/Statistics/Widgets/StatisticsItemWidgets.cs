/*
 * Fills in the single figures of the statistics screen, and decides whether a card has anything to
 * show. ShowWidget in the base class hides the node or writes number and caption; a subclass
 * supplies Count, from which the text follows, or replaces CountText. The values are read from the
 * injected storage at that moment, so later changes appear only with the next ShowWidget. The
 * conditions read the same storage when the card asks them.
 */
using System.Globalization;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Meta;

/// <summary>One figure.</summary>
public abstract class BaseStatisticsItemWidget : UiComponent
{
    [Wired] internal Glyphora m_countText = null!, m_captionText = null!;
    /// <summary>
    /// The key of a translation, not the text itself. StatisticsBlocks.Item sets it, and it has to
    /// be there before ShowWidget.
    /// </summary>
    internal string m_caption = "";

    /// <summary>Where it is a number, its caption agrees with it: "1 letter", "2 letters".</summary>
    protected virtual int Count => 0;

    /// <summary>
    /// Plain digits whatever the player's language, without separators: 12345 stays "12345".
    /// </summary>
    protected virtual string CountText => Count.ToString(CultureInfo.InvariantCulture);

    public virtual bool CanShow() => true;

    public void ShowWidget()
    {
        Node.ActiveSelf = CanShow();
        if (!Node.ActiveSelf) return;
        m_countText.Text = CountText;
        m_captionText.Text = Terms.Translate(m_caption, Count);
    }
}

public abstract class DefaultStatisticsItemWidget : BaseStatisticsItemWidget
{
    [Inject] readonly StatisticsStorageModel m_statisticsStorageModel = null!;

    protected Statistics Statistics => m_statisticsStorageModel.Data.Statistics;
}

public sealed class DefaultNumberStatisticsItemWidget(Func<Statistics, int> count) : DefaultStatisticsItemWidget
{
    protected override int Count => count(Statistics);
}

public sealed class DefaultTimerStatisticsItemWidget(Func<Statistics, float> seconds) : DefaultStatisticsItemWidget
{
    /// <summary>
    /// Count is not overridden and stays 0, so the caption is translated with 0 whatever the time
    /// is.
    /// </summary>
    protected override string CountText => TimeConverterUtil.ConvertToTimer(TimeSpan.FromSeconds(seconds(Statistics)));
}

/// <summary>Some level was timed.</summary>
public sealed class TimeBlockShowCondition : BaseStatisticsShowCondition
{
    [Inject] readonly StatisticsStorageModel m_statisticsStorageModel = null!;

    /// <summary>
    /// Both values start at 0 and are set together by the first timed level, so the card stays
    /// hidden until then.
    /// </summary>
    public override bool CanShow() => m_statisticsStorageModel.Data.Statistics is { BestLevelTime: > 0, AverageTime: > 0 };
}

/// <summary>There is something to count.</summary>
public sealed class BegunShowCondition(Func<Statistics, int> count) : BaseStatisticsShowCondition
{
    [Inject] readonly StatisticsStorageModel m_statisticsStorageModel = null!;

    public override bool CanShow() => count(m_statisticsStorageModel.Data.Statistics) > 0;
}
