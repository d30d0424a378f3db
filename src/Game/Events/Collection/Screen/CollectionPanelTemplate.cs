/*
 * Builds the node tree of the collection screen and fills the fields that CollectionPanel and its
 * tabs work with. Build makes the tabs first, then the picture view that the event tabs share,
 * then the close button, and at last joins them with a tab button and a page for each tab. The
 * pages start hidden; CollectionPanel.SelectTab shows one of them.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

sealed class CollectionPanelTemplate : Template<CollectionPanel>
{
    /// <summary>
    /// Head is where the pages begin. The tab bar starts at 204 and is 116 high, so it ends at 320
    /// and leaves a gap of 10.
    /// </summary>
    const float TabWidth = 320, Head = 330;

    /// <summary>Rows fade where the list ends, and begin below that.</summary>
    const int Softness = 30;

    protected override Node Build(CollectionPanel panel)
    {
        // It covers the menu, and the counters above that.
        (panel.m_panelAnimation, panel.m_layerOrder) = (new UIAnimationAlpha(Kit.ArriveTime), Kit.ScreenOrder + 2);
        (BaseCollectionTabWidget Tab, string Name)[] tabs =
            [(new MonthlyEventTabWidget(), "collection.months"), (new SpecialEventTabWidget(), "collection.books"), (new RegularEventTabWidget(), "collection.events")];
        // The month tab has to stay first: the panel opens m_allTabs[0], and on the way back from
        // a month it looks for that month's tile there.
        panel.m_allTabs = [.. tabs.Select(tab => tab.Tab)];
        var pictureView = CollectionPictureView.Create(out var view);
        foreach (var tab in panel.m_allTabs.OfType<BaseEventTabWidget>()) tab.m_pictureView = view;

        var close = Kit.IconButton("cross", UiRect.Box(96, 96, -40, -56, Anchor.TopRight), out var back).With(out panel.m_closeButtonWidget);
        close.Add(new BackKey(back));
        panel.m_defaultButton = back;

        return new("CollectionPanel", rect: UiRect.Fill())
        {
            panel,
            new CanvasGroup(),
            new Shape { Color = Kit.Paper },
            new WindowGround(),
            Kit.FarTown(),
            Kit.Title("collection.title", UiRect.Row(96, -56, left: 160, right: 160)),
            Kit.Box(UiRect.Box(tabs.Length * TabWidth + 20, 116, 0, -204, Anchor.Top), Kit.Track, Corners.Round,
                tabs.Select((tab, index) => TabButton(tab.Tab.m_targetButton = new(), tab.Name, index))),
            tabs.Select(tab => Page(tab.Tab)),
            close,
            pictureView,
        };
    }

    /// <summary>
    /// The bar is 20 wider than its tabs, which leaves 10 at either side. With three tabs it is 980
    /// wide; they start at 10, 330 and 650, and the last ends at 970.
    /// </summary>
    static Node TabButton(TabButtonWidget widget, string name, int index) => new Node("Tab", rect: UiRect.Box(TabWidth, 96, 10 + index * TabWidth, anchor: Anchor.Left))
    {
        widget,
        new TouchArea(),
        (widget.m_button = new Button { Transition = ControlTransition.None }),
        (widget.m_selectedRoot = Kit.Box(UiRect.Fill(), Kit.CardColor, Corners.Round)),
        Kit.Text(name, 38, out widget.m_text, FontWeight.Bold, rect: UiRect.Fill(left: 20, right: 20)).OneLine(),
    }.Lit(Corners.Round);

    /// <summary>
    /// Sets the three nodes that BaseCollectionTabWidget needs: Initialize fills the rows and shows
    /// or hides the empty note, and selecting switches the page root.
    /// </summary>
    static Node Page(BaseCollectionTabWidget tab)
    {
        // The height of 100 is only a start, since the fitter takes it from the rows.
        tab.m_rowsContainer = new("Rows", rect: UiRect.Box(CollectionTiles.RowWidth, 100, anchor: Anchor.Top))
        {
            new ColumnLayout { Spacing = CollectionTiles.Gap, Padding = new(Bottom: 80, Top: Softness) },
            new SizeFitter { Height = SizeFit.Preferred },
        };
        var view = new Node("View", rect: UiRect.Fill()) { new TouchArea(), new RectMask { Softness = new(0, Softness) }, tab.m_rowsContainer };
        // Hidden until Initialize finds that MakeRows gave nothing.
        tab.m_emptyRoot = new("Empty", active: false, rect: UiRect.Box(760, 520, 0, 200))
        {
            Kit.Box(UiRect.Box(260, 260, anchor: Anchor.Top), Kit.Track, 64, Kit.Icon("picture", UiRect.Box(140, 140), Kit.IdleText)),
            Kit.Text(tab.EmptyText, 40, color: Kit.SoftInk, rect: UiRect.Row(200, 0, 0)).WithEvenLines(),
        };
        tab.m_pageRoot = new("Page", active: false, rect: UiRect.Fill()) { new ScrollRect { Content = tab.m_rowsContainer.Rect, Viewport = view.Rect! }, view, tab.m_emptyRoot };
        // The tab sits on the outer node, not on the page root that it switches off, so it isn't
        // deactivated along with its own page.
        return new(tab.GetType().Name, rect: UiRect.Fill(top: Head)) { tab, tab.m_pageRoot };
    }
}
