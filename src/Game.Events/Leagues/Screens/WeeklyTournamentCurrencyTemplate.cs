using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

sealed class WeeklyTournamentCurrencyTemplate : Template<WeeklyTournamentCurrencyWidget>
{
    protected override Node Build(WeeklyTournamentCurrencyWidget item) => new Node("AtStake", rect: UiRect.Box(520, 120))
    {
        item,
        new Shape { Color = Kit.Paper, Corners = Corners.Round, RaycastTarget = false },
        ContestKit.Picture("reward-medal", UiRect.Box(80, 80, 28, anchor: Anchor.Left)),
        Kit.Text("", 52, out item.m_counterText, FontWeight.ExtraBold, WeeklyTournamentThemes.LossInk, UiRect.Box(110, 80, 112, anchor: Anchor.Left)).OneLine(),
        Kit.Text("event.lost", 36, color: Kit.SoftInk, rect: UiRect.Fill(left: 226, right: 30)).OneLine(),
    }.InLeague(WeeklyTournamentResourcesConfig.Ground).Themed(out item.m_themeApplier);
}
