using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Flow;

/// <summary>The way from a popup over the menu into the campaign, and after its end to a quote somewhere else.</summary>
public sealed class NextCampaignLevel(EndlessModeProvider modes, QuotesElsewhere elsewhere, IStartLevelManager levels, PoolablePanelsPresenter menus)
{
    /// <summary>Where nothing is left to play the popup only closes.</summary>
    public void Start(Action<EStackablePanelCloseAction> close)
    {
        if (elsewhere.Next is { } quote)
        {
            close(EStackablePanelCloseAction.Play);
            quote.Open();
            return;
        }
        var mode = modes.GetEndlessMode();
        close(mode == ELevelMode.None ? EStackablePanelCloseAction.Close : EStackablePanelCloseAction.Play);
        if (mode == ELevelMode.None) return;
        levels.TryStartLevel(mode, EInterstitialShowPlacement.StartLevel, isStarted =>
        {
            if (isStarted) menus.HidePanel<EndlessMenuPanel>();
        });
    }
}
