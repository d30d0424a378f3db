/*
 * Shows the boosters of the running session until the player closes the panel. SessionBoosterCore
 * also hides it when the session runs out, so it can go without a click.
 */
using Zarnock.Engine;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Rewards;

/// <summary>The boosters that are active, and for how long.</summary>
public sealed class SessionBoosterInfoPanel : UIPanelAnimated, IGameplayPauseElement
{
    [Wired] internal SessionBoosterPopupWidget m_boosterPopupWidget = null!;
    [Wired] internal UIButtonWidget m_closeButton = null!;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        m_boosterPopupWidget.Initialize(isRunning: true);
        Subscribe(m_closeButton.EventButtonClick, _ => InvokeHidePanel());
    }
}
