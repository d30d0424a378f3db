using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events;

static class EventEnterButtonTemplates
{
    const float Size = 176, Margin = 20;

    /// <summary>Two rows of four buttons are seen at a time.</summary>
    public static Node Row(Vector2 position, out EventEnterButtonContainer container)
    {
        var (shown, spacing) = (new Vector2(4, 2), new Vector2(24, 52));
        var size = shown * Size + (shown - Vector2.One) * spacing + new Vector2(2 * Margin, 3 * Margin);
        var content = UiRect.Box(size.X, 0, anchor: Anchor.TopLeft);
        container = new() { m_scrollView = new() { IsHorizontal = false, IsVertical = true, Content = content } };
        container.m_buttonParent = new("Buttons", rect: content)
        {
            new GridLayout { Alignment = Anchor.TopLeft, CellSize = new(Size), Columns = (int)shown.X, Spacing = spacing, Padding = Edges.All(Margin) with { Bottom = 2 * Margin } },
            new SizeFitter { Height = SizeFit.Preferred },
        };
        return new("Events", rect: UiRect.Box(size.X, size.Y, position.X - Margin, position.Y + Margin, Anchor.TopLeft))
        {
            container,
            container.m_scrollView,
            new RectMask(),
            container.m_buttonParent,
        };
    }

    /// <summary>A tile with the event's sign and its progress, and the time on its lower edge.</summary>
    public static Node Tile(BaseEventEnterButtonWidget widget, BaseEventEnterProgressWidget progress, Node sign)
    {
        (widget.m_progressWidget, widget.m_eventTimerWidget, widget.m_showAtStart) = (progress, new(), false);
        widget.m_notifyRoot = new("News", active: false, rect: UiRect.Box(48, 48, 12, 12, Anchor.TopRight))
        {
            new Shape { Color = Kit.Gold, Corners = Corners.Round, BorderWidth = 6, BorderColor = Kit.CardColor, RaycastTarget = false },
        };
        widget.m_unlockedRoot = new("Unlocked", rect: UiRect.Fill())
        {
            progress,
            widget.m_eventTimerWidget,
            sign,
            Kit.Text("", 30, out progress.m_progressText, FontWeight.Bold, Color.White, UiRect.Row(40, 34, 0)),
            Label(Kit.Text("", 26, out widget.m_eventTimerWidget.m_timerText, FontWeight.Bold)),
            widget.m_notifyRoot,
        };
        return new Node("EventButton", rect: UiRect.Box(Size, Size))
        {
            widget,
            new Shape { Color = Kit.Plum, Corners = 44, EdgeColor = Kit.Ink.WithAlpha(0.2f), EdgeHeight = 8 },
            (widget.m_targetButton = new Button { Transition = ControlTransition.None }),
            widget.m_unlockedRoot,
            Locked(widget.m_lockedWidget = new()),
        }.Lit(44);
    }

    public static Node Sign(string icon) => Kit.Icon(icon, UiRect.Box(76, 76, 0, -22, Anchor.Top), Color.White);

    public static Node Label(Node text) => Kit.Pill(UiRect.Box(Size - 8, 46, 0, -22, Anchor.Bottom), text.OneLine());

    static Node Locked(BaseEventEnterButtonLockedWidget widget)
    {
        var padlock = EventLock.Create(UiRect.Box(84, 84, 0, 12), Color.White, out widget.m_unlockAnimation);
        return new("Locked", active: false, rect: UiRect.Fill())
        {
            widget,
            (widget.m_canvasGroup = new CanvasGroup()),
            (widget.m_lockAnimation = new() { m_lockScaleRoot = padlock }),
            new Shape { Color = Kit.SoftInk, Corners = 44 },
            (widget.m_button = new Button { Transition = ControlTransition.None }),
            padlock,
            Label(Kit.Text("", 26, out widget.m_unlockLevelText, FontWeight.Bold)),
        };
    }
}

abstract class CurrencyEnterButtonTemplate(string icon) : Template<DefaultEventEnterButtonWidget>
{
    protected override Node Build(DefaultEventEnterButtonWidget widget)
    {
        var tile = EventEnterButtonTemplates.Tile(widget, new RegularEventEnterProgressWidget(), EventEnterButtonTemplates.Sign(icon));
        tile.Add(widget.m_eventsPaletteBindersContainer = new());
        return tile.Colored("enter_button_color");
    }
}

sealed class StarsEnterButtonTemplate() : CurrencyEnterButtonTemplate("star");

sealed class ChestEnterButtonTemplate() : CurrencyEnterButtonTemplate("gift");

sealed class ThematicsEnterButtonTemplate : Template<ThematicsEventEnterButtonWidget>
{
    protected override Node Build(ThematicsEventEnterButtonWidget widget)
    {
        var tile = EventEnterButtonTemplates.Tile(widget, new ThematicsEventEnterProgressWidget(), EventEnterButtonTemplates.Sign("book"));
        tile.Add(widget.m_pellorPaletteBindersContainer = new());
        return tile.Colored("accent_color");
    }
}
