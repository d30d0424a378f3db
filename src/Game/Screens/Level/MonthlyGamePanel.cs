using Zarnock.Engine;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Screens;

/// <summary>The screen of a month's levels.</summary>
[Unfinished("its looks; there are no monthly levels yet")]
public sealed class MonthlyGamePanel : BaseGamePanel
{
    protected override ELevelMode GetLevelMode() => ELevelMode.MonthlyEvent;

    protected override void ShowMenu() => UIManager.ShowPanel<MonthlyEventPanel>(new MonthlyEventPanelData(EMonthlyOpenState.Result));
}
