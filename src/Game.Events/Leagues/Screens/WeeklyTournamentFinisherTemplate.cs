using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;

namespace Zarnock.Game.Events.Leagues;

sealed class WeeklyTournamentFinisherTemplate : DefaultFinisherTemplate
{
    protected override FinisherItemWidget CreateItem() => new WeeklyTournamentFinisherItemWidget();

    protected override Node Build(DefaultFinisherWidget finisher)
    {
        var root = base.Build(finisher);
        var item = (WeeklyTournamentFinisherItemWidget)finisher.m_itemWidget;
        item.m_iconGround = item.m_iconImage.Node.Parent!.GetComponent<Graphic>()!;
        item.m_iconGround.Node.InLeague(WeeklyTournamentResourcesConfig.Accent);
        item.m_iconImage.Color = Color.White;
        finisher.m_shineImage.Node.InLeague(WeeklyTournamentResourcesConfig.Accent);
        return root.Themed(out item.m_themeApplier);
    }
}
