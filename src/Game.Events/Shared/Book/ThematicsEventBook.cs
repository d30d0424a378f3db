/*
 * Fills a book with its chapters and gives it its colours. SetUpBook makes a page and a bookmark
 * for each chapter and hands them to the flipper, in one order, so that a number means the same
 * chapter in PageControllers, among the papers and among the marks. It opens no page; that is left
 * to the flipper.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Shared;

/// <summary>A picture book with a page and a bookmark for each chapter.</summary>
public sealed class ThematicsEventBook : UiComponent
{
    [Wired] internal EventBookFlipper m_eventBookFlipper = null!;
    [Wired] internal Node m_pagesRoot = null!;
    [Wired] internal ITemplate<PageController> m_pageTemplate = null!;
    [Wired] internal ITemplate<FlipBookMark> m_markTemplate = null!;

    [Wired] internal Shape m_rightSidePage = null!, m_bottomSidePage1 = null!, m_bottomSidePage2 = null!;
    [Wired] internal Image m_frame = null!;
    internal Shape[] m_buttonShadows = [];

    [Inject] Container Container { get; set; } = null!;

    public List<PageController> PageControllers { get; } = [];
    public EventBookFlipper EventBookFlipper => m_eventBookFlipper;
    /// <summary>
    /// During a turn this is the page on the moving leaf: the one being left when going forward,
    /// the one arriving when going back. Null while there are no pages.
    /// </summary>
    public PageController? OpenPage => PageControllers.ElementAtOrDefault(m_eventBookFlipper.UpperPaper);

    /// <param name="palette">Has the colours of the book, and how the pictures of its chapters are cut. Without one it keeps those of its template.</param>
    public void SetUpBook(int pagesCount, VelkPaletteVisualConfig? palette)
    {
        var style = palette?.EventBookStyle;
        for (var i = 0; i < pagesCount; i++)
        {
            var page = Container.Instantiate(m_pageTemplate, m_pagesRoot);
            page.InitPageNumber(i, pagesCount);
            // A list of settings shorter than the book gives null for the remaining chapters.
            page.SetUp(palette?.BookPageSettingsDataList.ElementAtOrDefault(i), style);
            PageControllers.Add(page);
            m_eventBookFlipper.AddPaper(page.Node);
            // The mark takes its number from how many there are already, so it must be added in
            // the same pass as its page. Calling SetUpBook again would append to all the lists.
            m_eventBookFlipper.MarkController.Add(m_markTemplate.Create(), style);
        }
        if (style is null) return;
        (m_rightSidePage.Color, m_bottomSidePage1.Color, m_bottomSidePage2.Color) = (style.RightSidePageColor, style.BottomSidePageColor1, style.BottomSidePageColor2);
        foreach (var shadow in m_buttonShadows) shadow.EdgeColor = style.ShadowColor;
        m_frame.Sprite = style.BookFrameSprite;
        // Without a sprite the frame is switched off rather than drawn empty.
        m_frame.Enabled = m_frame.Sprite is not null;
    }
}
