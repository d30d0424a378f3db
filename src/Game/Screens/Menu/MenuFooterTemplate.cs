using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Flow;
using Zarnock.Game.Rewards;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Screens;

/// <summary>The bar at the foot of the menu: where the player is, and the screens beside that.</summary>
static class MenuFooterTemplate
{
    const float Height = 168, TabWidth = 206, IconSize = 64, IconY = 24;

    public static Node Build(EndlessMenuPanel panel)
    {
        var footer = new MenuFooterWidget
        {
            m_layoutGroup = new HorizontalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center },
            m_parts = new(ScreenPlace.MenuFooter),
        };
        var (calendar, collection) = (Tab<FooterCalendarButtonWidget>("calendar", "footer.calendar", out var days),
            Tab<FooterCollectionButtonWidget>("picture", "collection.title", out var pictures));
        days.m_card = panel.m_monthlyEventPopup;
        var figures = Tab<FooterStatisticsButtonWidget>("chart", "achievement.figures", out var statistics);
        figures.Add(new Node("Parts", rect: UiRect.Box(IconSize, IconSize, 0, IconY)) { new ScreenParts(ScreenPlace.StatisticsButton) });
        footer.m_buttons = [days, pictures, statistics];
        panel.m_footer = footer;

        return new("Footer", rect: UiRect.Row(Height, anchor: 0))
        {
            (footer.m_canvasGroup = new CanvasGroup()),
            new Shape { Color = Kit.CardColor, Corners = new(56, 56, 0, 0), Shadow = new(Kit.Ink.WithAlpha(0.1f), new(0, 4), 30) },
            WindowGround.Foot,
            new Node("Tabs", rect: UiRect.Fill())
            {
                footer, footer.m_layoutGroup, new Node("Home", rect: UiRect.Box(TabWidth, Height - 20)) { Face("home", "footer.home", Kit.Teal) }, calendar, collection, figures,
                footer.m_parts,
            },
        };
    }

    public static Node Tab<T>(string icon, string name, out T widget) where T : FooterButtonWidget, new()
    {
        var (open, locked) = (Face(icon, name, Kit.SoftInk), Face("lock", name, Kit.PaleInk));
        var tab = new Node(name, rect: UiRect.Box(TabWidth, Height - 20)) { new TouchArea(), new Button { Transition = ControlTransition.None }, open, locked }.With(out widget);
        (widget.m_root, widget.m_unLockedRoot, widget.m_lockedRoot, widget.m_showAtStart) = (tab, [open], [locked], false);
        widget.m_buttonAnimator = UIButtonAnimator.Rising;
        if (widget is FooterButtonWidgetWithLockedBubble lockable)
        {
            tab.Add(BaseBoosterBubbleWidget.Create<LockedBubbleWidget>(out var bubble));
            lockable.m_lockedBubbleWidget = bubble;
        }
        return tab.Lit(40);
    }

    static Node Face(string icon, string name, Color color) => new(UIButtonAnimator.FaceName, rect: UiRect.Fill())
    {
        new CanvasGroup(),
        Kit.Icon(icon, UiRect.Box(IconSize, IconSize, 0, IconY), color),
        Kit.Text(name, 30, FontWeight.Bold, color, UiRect.Row(44, 14, 0, 4, 4)).OneLine(),
    };
}
