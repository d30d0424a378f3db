using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui;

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

sealed class PageDotTemplate(float size, float step) : Template<PageItemWidget>
{
    protected override Node Build(PageItemWidget dot)
    {
        var disc = new Shape { Color = dot.m_unSelectBackColor, Corners = Corners.Round, RaycastTarget = false };
        dot.m_targetBackground = disc;
        return new("Dot", rect: UiRect.Box(step, 60))
        {
            dot,
            new TouchArea(),
            new ButtonClickSound(),
            (dot.m_button = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) }),
            new Node("Disc", rect: UiRect.Box(size, size)) { disc },
        };
    }
}
