/*
 * Explains the album in pages that the player steps through with one button, which closes the
 * panel on the last page. ShowPanel fills in the pack descriptions from the current album settings
 * and then connects the pages and buttons. The page index is kept here as well as in the pages
 * widget, and SetActivePage brings it and the button text in line with a change from either side.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Popups;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Albums;

/// <summary>The album in three pages: what it is for, what is in the packs, and what becomes of duplicates.</summary>
public sealed class AlbumEventInfoPanel : UIPanelAnimated
{
    [Wired] internal UIButtonWidget m_closeButtonWidget = null!, m_nextButtonWidget = null!;
    [Wired] internal EventPagesWidget m_pages = null!;

    /// <summary>By rarities, from 1.</summary>
    internal Glyphora[] m_packsDescriptionSources = [];

    int m_currentPageIndex;

    [Inject] AlbumRemoteDataProvider Remote { get; set; } = null!;

    bool IsAtLastPage => m_currentPageIndex == m_pages.Count - 1;

    public override void ShowPanel(bool showInstant)
    {
        base.ShowPanel(showInstant);
        ArrivalGuard.PutOver(Node);
        foreach (var (index, text) in m_packsDescriptionSources.Index())
        {
            // Rarities start at 1 and the index at 0. A text without a matching pack hides its
            // parent, so the whole entry goes and not just the words; without an album that
            // happens to all of them.
            if (Remote.GetCurrentAlbumSettings()?.FindPack(index + 1) is { } pack) text.SetText(Describe(pack));
            else text.Node.Parent!.ActiveSelf = false;
        }
        SetActivePage(0);
        m_pages.PageChanged += SetActivePage;
        Subscribe(m_nextButtonWidget.EventButtonClick, _ => OnNextButtonClicked());
        Subscribe(m_closeButtonWidget.EventButtonClick, _ => InvokeHidePanel());
    }

    /// <summary>Of what is promised, only the best is told.</summary>
    static string Describe(AlbumPackSettings pack)
    {
        // Leaves early because Max would throw on an empty list of numbers.
        if (pack.GaranteedCards.Count == 0) return Terms.Translate("album_info_page_1_short", pack.DropData.DropCount);
        var best = pack.GaranteedCards.Max();
        // With guaranteed cards of 3, 4 and 4 stars and 2 dropped ones, the text gets 5 cards in
        // all, 2 of them with 4 stars.
        return Terms.Translate("album_info_page_1", pack.GaranteedCards.Count + pack.DropData.DropCount, pack.GaranteedCards.Count(stars => stars == best), best);
    }

    void SetActivePage(int pageIndex)
    {
        m_currentPageIndex = pageIndex;
        m_nextButtonWidget.SetText(Terms.Translate(IsAtLastPage ? "event.got_it" : "win.next"));
    }

    void OnNextButtonClicked()
    {
        if (IsAtLastPage)
        {
            InvokeHidePanel();
            return;
        }
        // The index moves on first, as the call below passes it to the widget. Should the widget
        // report the change back, the same index is merely set again.
        SetActivePage(m_currentPageIndex + 1);
        m_pages.SelectPage(m_currentPageIndex);
    }
}
