using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The book, and below it the ways to come by its currency.</summary>
public sealed class ThematicForCurrencyEventPanel : BookEventPanel<ThematicForCurrencyEventController>
{
    internal UIWidget[] m_widgetsToShow = [];

    bool m_hasShownPopups;

    [Inject] ThematicForCurrencyLifetimeController Lifetime { get; set; } = null!;
    [Inject] ThematicForCurrencyWelcomePackController WelcomePack { get; set; } = null!;
    [Inject] ThematicForCurrencyOfferController Offer { get; set; } = null!;
    [Inject] ThematicForCurrencyOfferUxFlowController OfferFlow { get; set; } = null!;

    public override void HidePanel(bool hideInstant)
    {
        OfferFlow.CancelShowingOfferPopup();
        base.HidePanel(hideInstant);
    }

    protected override void InitializePanelElements()
    {
        Lifetime.Adopt(Record);
        base.InitializePanelElements();
        foreach (var widget in m_widgetsToShow) widget.Initialize();
    }

    /// <summary>Who reads the rules again is not asked to buy again.</summary>
    protected override void TutorialPanelClosed()
    {
        base.TutorialPanelClosed();
        if (!m_hasShownPopups) ShowPopups(DestroyToken).Forget();
        m_hasShownPopups = true;
    }

    async Task ShowPopups(CancellationToken token)
    {
        await WelcomePack.ShowWelcomePack(token);
        if (State is PanelState.Showing or PanelState.Show) Offer.TryAutoShowOffer();
    }
}
