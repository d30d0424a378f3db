using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

sealed class AchievementFinisherTemplate : DefaultFinisherTemplate
{
    protected override FinisherItemWidget CreateItem() => new AchievementFinisherItemWidget();

    protected override Node Build(DefaultFinisherWidget finisher)
    {
        var root = base.Build(finisher);
        var item = (AchievementFinisherItemWidget)finisher.m_itemWidget;
        item.m_descriptionText.Padding = new(0, 0, 100, 0);
        finisher.m_targetTransform.Add(Kit.Text("", 40, out item.m_goalText, FontWeight.ExtraBold, Kit.GoldInk, UiRect.Box(110, 60, -26, anchor: Anchor.Right)).OneLine());
        return root;
    }
}
