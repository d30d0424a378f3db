using Zarnock.Engine;
using Zarnock.Engine.Composition;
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
        m_progressWidget.PlayAnimation();
        m_boxWidget.PlayAnimation(stored.LastShownProgress, stored.CurrentProgress, Provider.GetLevelsToActivateBooster());
        (stored.LastShownProgress, stored.IsEventStarted) = (stored.CurrentProgress, Model.IsTournamentStarted);
        Model.Save();
    }
}
