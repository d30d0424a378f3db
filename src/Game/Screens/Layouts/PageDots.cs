using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Screens;

/// <summary>A row of dots below some pages: it shows where one is, and leads there.</summary>
static class PageDots
{
    public static Node Build(UiRect rect, BasePaginatorWidget paginator)
    {
        (paginator.m_pageItemWidgetTemplate, paginator.m_pagesContainer) = (Template.Of<PageDotTemplate>(), rect);
        return new("Dots", rect: rect) { new RowLayout { Alignment = Anchor.Center }, paginator };
    }
}

sealed class PageDotTemplate : Template<PageItemWidget>
{
    protected override Node Build(PageItemWidget dot)
    {
        var disc = new Shape { Color = dot.m_unSelectBackColor, Corners = Corners.Round, RaycastTarget = false };
        dot.m_targetBackground = disc;
        return new("Dot", rect: UiRect.Box(60, 60))
        {
            dot,
            new TouchArea(),
            (dot.m_button = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) }),
            new Node("Disc", rect: UiRect.Box(22, 22)) { disc },
        };
    }
}
