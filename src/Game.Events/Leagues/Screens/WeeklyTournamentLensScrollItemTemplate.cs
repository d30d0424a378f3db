using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events.Leagues;

sealed class WeeklyTournamentLensScrollItemTemplate : Template<WeeklyTournamentLensScrollItem>
{
    protected override Node Build(WeeklyTournamentLensScrollItem item) => new("League", rect: UiRect.Box(0, 0, anchor: Anchor.Left, pivot: Anchor.Center))
    {
        item,
        new Node("Lens", rect: item.m_scalableRoot = UiRect.Box(280, 280))
        {
            ContestKit.Picture("", UiRect.Fill(), out item.m_iconImage),
            (item.m_lockedRoot = Kit.Box(UiRect.Box(96, 96, 76, -84), Kit.CardColor, Corners.Round, Kit.Icon("lock", UiRect.Box(54, 54), Kit.SoftInk))),
            (item.m_unknownRoot = ContestKit.Picture("league-unknown", UiRect.Fill())),
        },
    };
}
