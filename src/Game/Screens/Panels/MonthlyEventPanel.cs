using Zarnock.Engine;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Screens;

/// <summary>From where the player comes to the month.</summary>
public enum EMonthlyOpenState
{
    Menu = 0,
    Collection = 1,
    Result = 2,
}

public sealed class MonthlyEventPanelData(EMonthlyOpenState openState) : UIPanelData
{
    public EMonthlyOpenState OpenState => openState;
}

/// <summary>The month with its levels.</summary>
[Unfinished("all of it; there are no monthly levels yet")]
public sealed class MonthlyEventPanel : UiPanelAnimated<MonthlyEventPanelData>;
