/*
 * Puts the news of a lit booster over the result of a won level. CanShow decides from the module,
 * the stored progress and the provider; ShowElement then announces the event, removes its
 * invitation and opens FireworksActivatePanel, whose task it returns to the caller.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>Over the result of the level that has lit the booster.</summary>
public sealed class FireworksActivatePanel : FireworksBasePanel
{
    protected override void InitializePanelElements()
    {
        ArrivalGuard.PutOver(Node);
        base.InitializePanelElements();
    }
}

sealed class FireworksActivatePanelTemplate : Template<FireworksActivatePanel>
{
    protected override Node Build(FireworksActivatePanel panel)
    {
        var next = Kit.MainButton("common.continue", out var button).With(out panel.m_closeButton);
        next.Add(new BackKey(button));
        return Kit.Popup(panel, Kit.Title("fireworks.ready"), FireworksKit.Box(out panel.m_boxWidget), FireworksKit.Progress(out panel.m_progressWidget), next)
            .AboveEventPanels(panel);
    }
}

public sealed class FireworksWinPanelElement(
    IWinPanelElementsContainer container, IFireworksModule module, FireworksDataModel model, FireworksProvider provider, IEventModule eventModule,
    EventPanelShowProcessor panels, UIManager uiManager)
    : BaseWinPanelElement(container)
{
    public override int Order => 0;

    /// <summary>
    /// The two counts are equal again once the panel has shown and saved them, so a booster that is
    /// still lit does not bring the panel back without new progress.
    /// </summary>
    public override bool CanShow() => module.IsBoosterActive.CurrentValue && model.Data.CurrentProgress != model.Data.LastShownProgress && !provider.IsExpired;

    public override Task ShowElement()
    {
        // Nobody is invited to what they have lit.
        eventModule.AnnounceEvent(model.Data.EventId);
        // Has to follow AnnounceEvent, so that an invitation which that call may add is removed as
        // well.
        panels.RemoveFromStack(FireworksConstants.EventName, EEventResourcesType.EventNotificationPanel);
        return uiManager.ShowUntilGone<FireworksActivatePanel>(new AbstractEventPanelData(FireworksConstants.EventName, model.Data.EventId));
    }
}
