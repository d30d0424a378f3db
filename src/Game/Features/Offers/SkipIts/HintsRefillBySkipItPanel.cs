using Zarnock.Engine;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Features.Offers;

public sealed class HintsRefillBySkipItPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal UIButtonWidget m_closeButton = null!, m_adButtonWidget = null!;
    [Wired] internal SkipItButtonWidget m_skipItButtonWidget = null!;

    public override void ShowPanel(bool showInstant)
    {
        // The lamp was pressed to choose a cell, and the next press was meant for that.
        ArrivalGuard.PutOver(Node);
        base.ShowPanel(showInstant);
    }
}
