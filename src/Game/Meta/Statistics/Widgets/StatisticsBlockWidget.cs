using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Meta;

/// <summary>Tells whether a block or a figure means anything to this player yet.</summary>
public abstract class BaseStatisticsShowCondition : Component
{
    public abstract bool CanShow();
}

/// <summary>A card of figures that belong together.</summary>
public sealed class StatisticsBlockWidget : UiComponent
{
    internal BaseStatisticsShowCondition? m_statisticsShowCondition;
    internal BaseStatisticsItemWidget[] m_itemWidgetList = [];

    public bool CanShow() => m_statisticsShowCondition?.CanShow() ?? true;

    public void ShowWidget()
    {
        Node.ActiveSelf = CanShow();
        if (!Node.ActiveSelf) return;
        foreach (var item in m_itemWidgetList) item.ShowWidget();
    }
}
