using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

static class EventEnterButtonTemplates
{
    const float Size = 176, Margin = 20, PlateHeight = 98, PlateLap = 6;

    /// <summary>What a name on the plate keeps free on each side.</summary>
    const float PlateMargin = 10;

    /// <summary>From the tile and its plate to the line around what the keys have come to.</summary>
    const float LightReach = 10;

    /// <summary>How far all that reaches below its tile.</summary>
    const float Foot = PlateHeight / 2 + LightReach;

    /// <summary>The colours of a button whose event is still to come: it asks for less attention than its neighbours.</summary>
    public static readonly Color LockedColor = Kit.Idle, PadlockColor = Kit.SoftInk;

    /// <summary>Two rows of five buttons are seen at a time.</summary>
    /// <param name="last">A button of another kind, which keeps to the end.</param>
    public static Node Row(Vector2 position, out EventEnterButtonContainer container, Node last)
    {
        var (shown, spacing) = (new Vector2(5, 2), new Vector2(24, 62));
        var size = shown * Size + (shown - Vector2.One) * spacing + new Vector2(2 * Margin, Margin + Foot);
        var content = UiRect.Box(size.X, 0, anchor: Anchor.TopLeft);
        container = new() { m_scrollView = new() { IsHorizontal = false, IsVertical = true, Content = content } };
        container.m_buttonParent = new("Buttons", rect: content)
        {
            new GridLayout
            {
                Alignment = Anchor.TopLeft, CellSize = new(Size), Columns = (int)shown.X, Spacing = spacing, Padding = Edges.All(Margin) with { Bottom = Foot },
            },
            new SizeFitter { Height = SizeFit.Preferred },
            (container.m_lastButton = last),
        };
        return new("Events", rect: UiRect.Box(size.X, size.Y, position.X - Margin, position.Y + Margin, Anchor.TopLeft))
        {
            container,
            container.m_scrollView,
            new RectMask(),
            container.m_buttonParent,
        };
    }

    /// <summary>A tile with the event's sign and its progress; its name and its time on a plate below.</summary>
    public static Node Tile(BaseEventEnterButtonWidget widget, BaseEventEnterProgressWidget progress, Node sign)
    {
        (widget.m_progressWidget, widget.m_eventTimerWidget, widget.m_showAtStart) = (progress, new(), false);
        widget.m_notifyRoot = News();
        widget.m_unlockedRoot = new("Unlocked", rect: UiRect.Fill())
        {
            progress,
            widget.m_eventTimerWidget,
            sign,
            Count(out progress.m_progressText),
            Plate("", out widget.m_titleText, out widget.m_eventTimerWidget.m_timerText),
            widget.m_notifyRoot,
        };
        var tile = Ground(Kit.Plum, widget.m_unlockedRoot, Locked(widget.m_lockedWidget = new()));
        widget.m_targetButton = tile.GetComponent<Button>()!;
        tile.Add(widget);
        return tile;
    }

    /// <summary>What all buttons of the row stand on.</summary>
    public static Node Ground(Color color, params IEnumerable<Node> parts) => new Node("EventButton", rect: UiRect.Box(Size, Size))
    {
        new Shape { Color = color, Corners = 44, EdgeColor = Kit.Ink.WithAlpha(0.2f), EdgeHeight = 8 },
        new Button { Transition = ControlTransition.None },
        parts,
    }.Lit(44 + LightReach, UiRect.Fill(-PlateLap - LightReach, -Foot, -PlateLap - LightReach, -LightReach));

    /// <summary>A dot on the corner of a button.</summary>
    public static Node News() => new("News", active: false, rect: UiRect.Box(48, 48, 12, 12, Anchor.TopRight))
    {
        new Shape { Color = Kit.Gold, Corners = Corners.Round, BorderWidth = 6, BorderColor = Kit.CardColor, RaycastTarget = false },
    };

    public static Node Sign(string icon) => Kit.Icon(icon, UiRect.Box(72, 72, 0, -14, Anchor.Top), Color.White);

    public static Node Count(out Glyphora text) => Kit.Text("", 32, out text, FontWeight.Bold, Color.White, UiRect.Row(40, 52, 0));

    /// <summary>Lies on the lower edge of a tile: what it is called, and below that what changes.</summary>
    public static Node Plate(string title, out Glyphora name, out Glyphora note) =>
        new("Plate", rect: UiRect.Box(Size + 2 * PlateLap, PlateHeight, 0, -PlateHeight / 2, Anchor.Bottom))
    {
        new Shape { Color = Kit.CardColor, Corners = 28, EdgeColor = Kit.Ink.WithAlpha(0.1f), EdgeHeight = 4, RaycastTarget = false },
        Kit.Text(title, 30, out name, FontWeight.Bold, rect: UiRect.Row(50, 0, left: PlateMargin, right: PlateMargin)).OneLine(),
        Kit.Text("", 32, out note, FontWeight.SemiBold, Kit.SoftInk, UiRect.Row(48, 3, 0, left: PlateMargin, right: PlateMargin)).OneLine(),
    };

    static Node Locked(BaseEventEnterButtonLockedWidget widget)
    {
        var padlock = EventLock.Create(UiRect.Box(84, 84, 0, 12), PadlockColor, out widget.m_unlockAnimation);
        // A little larger than the tile, whose plum would shine through at the edges.
        return new("Locked", active: false, rect: UiRect.Fill(-2, 0, -2, -2))
        {
            widget,
            (widget.m_canvasGroup = new CanvasGroup()),
            (widget.m_lockAnimation = new() { m_lockScaleRoot = padlock }),
            new Shape { Color = LockedColor, Corners = 44 },
            (widget.m_button = new Button { Transition = ControlTransition.None }),
            padlock,
            Plate("", out widget.m_titleText, out widget.m_unlockLevelText),
        };
    }
}
