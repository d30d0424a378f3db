/*
 * Runs the digging as one asynchronous visit: hides the menu and the banner, creates the event
 * presenter with its mechanic and interstitials, and waits for it to end. The finally block brings
 * the menu and the banner back, also after a cancellation or an error. The field m_showing marks a
 * visit as running.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Puts the digging in the place of the menu, and brings the menu back afterwards.</summary>
public sealed class WordsExcavationUiFlowController(Container container, PoolablePanelsPresenter menus, UIManager uiManager, IAdsModule adsModule)
{
    CancellationTokenSource? m_showing;

    public void ShowEventPanel()
    {
        // A second call during a visit does nothing, so two event panels can't be opened on top of
        // each other.
        if (m_showing is null) ShowEventPanelAsync().Forget();
    }

    public void CancelShowingEventPanel() => m_showing?.Cancel();

    async Task ShowEventPanelAsync()
    {
        using var showing = m_showing = new();
        menus.HidePanel<EndlessMenuPanel>();
        uiManager.HidePanel<MenuCountersPanel>();
        adsModule.BannerAdsModule.HideBanner();
        try
        {
            using var presenter = container.Create<WordsExcavationEventPanelPresenter>(
                container.Create<WordsExcavationMechanicController>(), container.Create<WordsExcavationInterstitialsController>());
            await presenter.PresentAsync(showing.Token);
        }
        finally
        {
            // Cleared before the source is disposed, so that CancelShowingEventPanel can't reach a
            // disposed one and a new visit may start.
            m_showing = null;
            menus.ShowPanel<EndlessMenuPanel>();
            adsModule.BannerAdsModule.DisplayBanner("Banner_main_menu");
        }
    }
}
