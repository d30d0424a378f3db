/*
 * Builds and runs the popups of the event: the main one with the crate, the one for a lit booster,
 * the rules and the end. FireworksBasePanel plays the way from LastShownProgress to
 * CurrentProgress in its two widgets and then stores the second as the first, so a gain is
 * animated once. FireworksWinPanelElement opens the activation panel only while these two numbers
 * differ, and opening it evens them out. The templates build the nodes and fill the wired fields
 * through out parameters.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Fireworks;

/// <summary>The crate and the marks. Each time, only what was won since the last look moves.</summary>
public abstract class FireworksBasePanel : CampaignEventPanel
{
    [Wired] internal UIButtonWidget m_closeButton = null!;
    [Wired] internal FireworksProgressWidget m_progressWidget = null!;
    [Wired] internal FireworksBoxWidget m_boxWidget = null!;

    [Inject] protected FireworksDataModel Model { get; private set; } = null!;
    [Inject] protected FireworksProvider Provider { get; private set; } = null!;
    [Inject] IFireworksModule Module { get; set; } = null!;

    protected override void InitializePanelElements()
    {
        OnClick(m_closeButton, OnCloseButtonClicked);

        // Now, and again if the booster burns down before the player's eyes.
        Subscribe(Module.IsBoosterActive, _ => ShowProgress(), SubscriptionStage.Show);
    }

    protected override bool NeedShowInfoPopup() => false;

    void ShowProgress()
    {
        var stored = Model.Data;
        // Both widgets have to start from the old LastShownProgress, so they run before it is
        // overwritten below. With 2 shown and 3 won, only the third step moves; a second call then
        // finds 3 and 3 and shows all of it at rest.
        m_progressWidget.PlayAnimation();
        m_boxWidget.PlayAnimation(stored.LastShownProgress, stored.CurrentProgress, Provider.GetLevelsToActivateBooster());
        (stored.LastShownProgress, stored.IsEventStarted) = (stored.CurrentProgress, Model.IsTournamentStarted);
        Model.Save();
    }
}

public sealed class FireworksEventPanel : FireworksBasePanel
{
    [Wired] internal UIButtonWidget m_infoButton = null!, m_startButton = null!;
    [Wired] internal EventTimerWidget m_timerWidget = null!;

    bool m_isFirstOpening;

    public override void HidePanel(bool hideInstant)
    {
        // Pairs with the handler added in InitializePanelElements, so that a hidden panel does not
        // open the expired one when the time runs out.
        m_timerWidget.OnTimerExpired -= ShowExpiredPanel;
        base.HidePanel(hideInstant);
    }

    protected override void InitializePanelElements()
    {
        // Read before the base call, because the subscription made there can run ShowProgress,
        // which overwrites IsEventStarted.
        m_isFirstOpening = !Model.Data.IsEventStarted;
        base.InitializePanelElements();
        // On a first opening the crate stays transparent until TutorialPanelClosed lets it drop
        // in.
        m_boxWidget.IsCrateShown = !m_isFirstOpening;
        OnClick(m_infoButton, OpenInfoPopup);
        OnClick(m_startButton, OnPlayButtonClick);
        m_timerWidget.Initialize(Record);
        m_timerWidget.OnTimerExpired += ShowExpiredPanel;
    }

    protected override bool NeedShowInfoPopup() => !Model.Data.IsTutorialHasShown;

    protected override void TutorialPanelClosed()
    {
        // The flag is cleared by the first closing, so closing the rules again does not drop the
        // crate a second time.
        if (!m_isFirstOpening) return;
        m_isFirstOpening = false;
        m_boxWidget.PlayFirstOpenAnimation();
    }
}

sealed class FireworksEventPanelTemplate : Template<FireworksEventPanel>
{
    protected override Node Build(FireworksEventPanel panel) => Kit.Popup(panel,
        Kit.Title("fireworks.title"), EventKit.Timer(UiRect.Box(100, 40), out panel.m_timerWidget),
        FireworksKit.Box(out panel.m_boxWidget), FireworksKit.Progress(out panel.m_progressWidget),
        Kit.MainButton("Play", out _).With(out panel.m_startButton),
        EventKit.Corner("question", Anchor.TopLeft, out panel.m_infoButton), EventKit.CloseCross(out panel.m_closeButton));
}

/// <summary>Over the result of the level that has lit the booster.</summary>
public sealed class FireworksActivatePanel : FireworksBasePanel;

sealed class FireworksActivatePanelTemplate : Template<FireworksActivatePanel>
{
    protected override Node Build(FireworksActivatePanel panel)
    {
        // The button to go on is wired as m_closeButton, so the click handler of the base panel
        // serves it and none is added here.
        var next = Kit.MainButton("common.continue", out var button).With(out panel.m_closeButton);
        next.Add(new BackKey(button));
        return Kit.Popup(panel, Kit.Title("fireworks.ready"), FireworksKit.Box(out panel.m_boxWidget), FireworksKit.Progress(out panel.m_progressWidget), next)
            .AboveEventPanels(panel);
    }
}

public sealed class FireworksWinPanelElement(
    IWinPanelElementsContainer container, IFireworksModule module, FireworksDataModel model, FireworksProvider provider, UIManager uiManager)
    : BaseWinPanelElement(container)
{
    public override int Order => 0;

    /// <summary>
    /// A booster stays lit over many levels, so being active is not enough: the progress must also
    /// differ from what was last shown, and that ends once ShowProgress has saved.
    /// </summary>
    public override bool CanShow() => module.IsBoosterActive.CurrentValue && model.Data.CurrentProgress != model.Data.LastShownProgress && !provider.IsExpired;

    public override Task ShowElement() =>
        uiManager.ShowUntilGone<FireworksActivatePanel>(new AbstractEventPanelData(FireworksConstants.EventName, model.Data.EventId));
}

public sealed class FireworksInfoPanel : DailyTournamentInfoPanel
{
    [Inject] FireworksDataModel Model { get; set; } = null!;

    protected override bool IsPanelShown() => Model.Data.IsTutorialHasShown;

    protected override void MarkPanelAsShowed()
    {
        // Saved at once, as this flag is also what FireworksEventPanel asks in NeedShowInfoPopup;
        // from then on it no longer calls for the rules by itself.
        Model.Data.IsTutorialHasShown = true;
        Model.Save();
    }
}

sealed class FireworksInfoPanelTemplate()
    : EventRulesTemplate<FireworksInfoPanel>(("check", "fireworks.how_fill"), ("rocket", "fireworks.how_letters"), ("heart", "fireworks.how_lose"));

public sealed class FireworksExpiredPanel : BaseEventFinishPanel
{
    [Wired] internal FireworksBoxWidget m_fireworksBox = null!;

    [Inject] FireworksDataModel Model { get; set; } = null!;
    [Inject] FireworksProvider Provider { get; set; } = null!;

    protected override void InitializePanel()
    {
        // Goes straight to CurrentProgress with no animation and leaves LastShownProgress as it
        // is, so a gain that was not yet looked at is simply in the crate.
        m_fireworksBox.ShowInstant(Model.Data.CurrentProgress, Provider.GetLevelsToActivateBooster());
        base.InitializePanel();
    }
}

sealed class FireworksExpiredPanelTemplate : Template<FireworksExpiredPanel>
{
    protected override Node Build(FireworksExpiredPanel panel) => EventKit.TimeIsUp(panel, FireworksKit.Box(out panel.m_fireworksBox));
}
