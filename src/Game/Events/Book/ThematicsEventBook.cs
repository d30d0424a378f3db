/*
 * Builds a picture book in one pass of SetUpBook: every chapter gets a page made through the
 * container, a paper in the flipper and a bookmark. The three are added in the same turn, because
 * OpenPage uses the flipper's paper number as an index into PageControllers.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events;

/// <summary>A picture book with a page and a bookmark for each chapter.</summary>
public sealed class ThematicsEventBook : UiComponent
{
    [Wired] internal EventBookFlipper m_eventBookFlipper = null!;
    [Wired] internal Node m_pagesRoot = null!;
    [Wired] internal ITemplate<PageController> m_pageTemplate = null!;
    [Wired] internal ITemplate<FlipBookMark> m_markTemplate = null!;

    [Inject] Container Container { get; set; } = null!;

    public List<PageController> PageControllers { get; } = [];
    public EventBookFlipper EventBookFlipper => m_eventBookFlipper;
    /// <summary>
    /// Null when the paper number has no page, as before SetUpBook or at 3 in a book of three
    /// pages.
    /// </summary>
    public PageController? OpenPage => PageControllers.ElementAtOrDefault(m_eventBookFlipper.CurrentPaper);

    public void SetUpBook(int pagesCount, EventBookStyle style)
    {
        for (var i = 0; i < pagesCount; i++)
        {
            var page = Container.Instantiate(m_pageTemplate, m_pagesRoot);
            page.InitPageNumber(i, pagesCount);
            PageControllers.Add(page);
            m_eventBookFlipper.AddPaper(page.Node);
            m_eventBookFlipper.MarkController.Add(m_markTemplate.Create(), style);
        }
    }
}
