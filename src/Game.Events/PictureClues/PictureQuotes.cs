/*
 * Offers the picture levels as another place to find a quote. FindQuote gives a title only once
 * the levels are loaded, else null, and Open starts a level.
 */
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Services;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureQuotes(PictureCluesBundleLoaderController levels, IStartLevelManager starts, PoolablePanelsPresenter menus) : IQuoteElsewhere
{
    public int Order => 20;

    public string? FindQuote() => levels.IsBundleLoaded ? Terms.Translate("pictures.title") : null;

    public void Open() => starts.TryStartLevel(ELevelMode.PictureClues, EInterstitialShowPlacement.StartLevel, isStarted =>
    {
        // The menu stays open when the start fails.
        if (isStarted) menus.HidePanel<EndlessMenuPanel>();
    });
}
