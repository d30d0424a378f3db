using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Shared;

/// <summary>What the screens of all tournaments have in common, beyond the kit.</summary>
static class ContestKit
{
    /// <summary>A picture in its own colours, which may be told later.</summary>
    public static Node Picture(string name, UiRect rect, out Image image)
    {
        var node = EventKit.Token(rect, out image);
        if (name != "") image.Sprite = Resources.Load<Sprite>(name);
        return node;
    }

    public static Node Picture(string name, UiRect rect) => Picture(name, rect, out _);

    /// <summary>"First place", and so on.</summary>
    public static string NameOfPlace(int place) => Terms.Find($"place_{place}") ?? Terms.Translate("PlaceN", place);

    /// <summary>The heading of a popup that is told later.</summary>
    public static Node Heading(out Glyphora label) => Kit.Text("", 60, out label, FontWeight.ExtraBold, rect: UiRect.Box(100, 84)).OneLine();

    /// <summary>The one answer that a popup has. Escape gives it, too.</summary>
    public static Node OnlyButton(string text, out UIButtonWidget widget)
    {
        var node = Kit.MainButton(text, out var button).With(out widget);
        node.Add(new BackKey(button));
        return node;
    }

    /// <summary>A popup whose parts, each with a <see cref="CanvasGroup"/>, appear one after another.</summary>
    public static Node InfoPopup(DailyTournamentInfoPanel panel, string title, string button, params Node[] parts)
    {
        const float Interval = 0.2f;
        var intro = new Clip("Intro", (_, timeline) => timeline.Append(Tween.FromTo(0f, parts.Length, parts.Length * Interval, shown =>
        {
            for (var i = 0; i < parts.Length; i++) parts[i].GetComponent<CanvasGroup>()!.Alpha = Math.Clamp(shown - i, 0, 1);
        }).SetEase(TweenEase.Linear)));

        var root = Kit.Popup(panel, [Kit.Title(title), .. parts, OnlyButton(button, out panel.m_closeButton)]);
        root.Add(panel.m_animator = new(new StateGraph().Add(intro.Name, intro)));
        panel.m_animationDuration = parts.Length * Interval;
        return root.AboveEventPanels(panel);
    }

    /// <summary>A button for the menu's row of events. It is not there until somebody shows it.</summary>
    public static Node Tile<T>(Color color, out T widget, params IEnumerable<Node> parts) where T : UIButtonWidget, new()
    {
        var tile = EventEnterButtonTemplates.Ground(color, parts).With(out widget);
        (tile.ActiveSelf, widget.m_buttonText, widget.m_showAtStart) = (false, null, false);
        return tile;
    }

    /// <summary>On the lower edge of such a button: what it is called, and what changes.</summary>
    public static Node TileLabel(string name, out Glyphora note) => EventEnterButtonTemplates.Plate(name, out _, out note);

    /// <summary>Puts what drives such a button over the menu, with its bubble, and the button itself at the head of the menu's row of events.</summary>
    public static T InMenu<T>(T controller, Node tile, Node? bubble = null) where T : UIPanelWidget
    {
        var root = new Node("Contest", rect: UiRect.Fill()) { controller, new EventRowTile(tile), tile };
        if (bubble is not null) root.Add(bubble);
        return controller;
    }

    /// <summary>Has a bubble point at the upper edge of a button that lies elsewhere.</summary>
    public static void PointAt(this Node bubble, UiRect button) => bubble.Position = button.Node.TransformPoint(new(button.Rect.Center.X, button.Rect.YMax, 0));

    /// <summary>The same from below its name, where nothing is covered.</summary>
    public static void PointUpAt(this Node bubble, UiRect button) => bubble.Position = button.Node.TransformPoint(new(button.Rect.Center.X, button.Rect.YMin - 50, 0));

    /// <summary>The points on the result of a level: a total, and above it the gain, out of which five pictures fly into it.</summary>
    public static T ResultItem<T>(string picture, bool isLeft) where T : ResultPopupProgressItemWidget, new()
    {
        var item = new T();
        var (icon, gain) = (Picture(picture, UiRect.Box(72, 72, 56, 0, Anchor.Left, Anchor.Center)), item.m_progressFlyItemsWidget = new());
        (item.m_itemFlyPoint, item.m_boundsRoot) = (icon, [icon]);
        gain.m_counterItems = [.. Enumerable.Range(0, 5)
            .Select(i => new ResultPopupProgressFlyItemWidget { m_endPosition = new(-120 + 14 * i, 0), m_targetTransform = UiRect.Box(48, 48) })];
        gain.m_counterScaleRoot = Kit.Box(UiRect.Fill(), Kit.Gold, Corners.Round, Kit.Text("", 32, out gain.m_counterText, FontWeight.ExtraBold, Color.White).OneLine());

        _ = new Node("Points", active: false, rect: isLeft ? UiRect.Box(260, 100, 80, -410, Anchor.TopLeft) : UiRect.Box(260, 100, -80, -410, Anchor.TopRight))
        {
            item,
            new Node("Back", rect: item.m_moveRootBack = UiRect.Fill())
            {
                Kit.Pill(UiRect.Fill(), icon, Kit.Text("", 44, out item.m_currentCounterText, FontWeight.Bold, rect: UiRect.Fill(left: 96, right: 24)).OneLine()),
            },
            new Node("Front", rect: item.m_moveRootFront = UiRect.Fill())
            {
                new Node("Gain", rect: UiRect.Box(124, 52, -50, 14, Anchor.TopRight, Anchor.Center))
                {
                    gain, gain.m_counterScaleRoot, gain.m_counterItems.Select(flying => new Node("Flight", rect: flying.m_targetTransform)
                    {
                        flying, Picture(picture, UiRect.Fill()),
                    }),
                },
            },
        };
        return item;
    }
}

/// <summary>Moves a button into the menu's row of events as soon as it is in the menu.</summary>
sealed class EventRowTile(Node tile) : Component
{
    protected override void OnAwake() => Node.FindAbove<BaseMenuPanel>(inactive: true)?.Node.FindBelow<EventEnterButtonContainer>(inactive: true)?.m_buttonParent.Add(tile);
}
