using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Screens;

/// <summary>A row of dots below some pages: it shows where one is, and leads there.</summary>
static class PageDots
{
    /// <param name="step">From one dot to the next.</param>
    public static Node Build(UiRect rect, BasePaginatorWidget paginator, float size = 22, float step = 60)
    {
        (paginator.m_pageItemWidgetTemplate, paginator.m_pagesContainer) = (new PageDotTemplate(size, step), rect);
        return new("Dots", rect: rect) { new RowLayout { Alignment = Anchor.Center }, paginator };
    }
}
