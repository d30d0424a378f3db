using System.Numerics;
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Motion;
using Zarnock.Game.Ui.Panels;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events;

/// <summary>What the screens of events have in common, beyond the kit.</summary>
static class EventKit
{
    /// <summary>An event's panel may be a popup itself; what is said about it lies above.</summary>
    public static Node AboveEventPanels(this Node popup, AbstractUiPanel panel)
    {
        panel.m_layerOrder = Kit.PopupOrder + 2;
        return popup;
    }

    /// <summary>The currency of an event, whose picture is told later.</summary>
    public static Node Token(UiRect rect, out Image image) =>
        new("Token", rect: rect) { (image = new Image { PreservesAspect = true, RaycastTarget = false }) };

    /// <summary>Above the title of an invitation.</summary>
    public static Node News(out Glyphora label) => Kit.Text("event.new", 38, out label, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 44));

    /// <summary>Most events come every few months.</summary>
    public static void TellNews(this Glyphora label, string eventName, EventsStorageModel events) =>
        label.SetText(Terms.Translate(events.Data.StartedEventNamesList.Contains(eventName) ? "event.back" : "event.new"));

    /// <summary>In the upper right corner of a popup. Escape presses it, too.</summary>
    public static Node CloseCross(out UIButtonWidget widget)
    {
        var cross = Corner("cross", Anchor.TopRight, out widget);
        cross.Add(new BackKey(widget.m_targetButton));
        return cross;
    }

    public static Node Corner(string icon, Vector2 corner, out UIButtonWidget widget) =>
        new Node("Corner", rect: UiRect.Box(100, 100, corner == Anchor.TopRight ? -28 : 28, -28, corner))
        {
            new TouchArea(),
            new Button { Transition = ControlTransition.None },
            new LayoutElement { IgnoresLayout = true },
            Kit.Icon(icon, UiRect.Box(52, 52), Kit.SoftInk),
        }.Lit(Corners.Round).With(out widget);

    /// <summary>The time that is left, beside a clock.</summary>
    public static Node Timer(UiRect rect, out EventTimerWidget timer)
    {
        timer = new();
        var text = Kit.Text("", 36, out timer.m_timerText, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(100, 50));
        text.Add(new SizeFitter { Width = SizeFit.Preferred });
        return new("Timer", rect: rect)
        {
            timer,
            (timer.m_canvasGroup = new CanvasGroup()),
            new RowLayout { Alignment = Anchor.Center, Spacing = 14 },
            Kit.Icon("clock", UiRect.Box(40, 40), Kit.SoftInk),
            text,
        };
    }

    /// <summary>The currency, how much of it is there, and a bar to the goal.</summary>
    public static Node Bar(UiRect rect, out DefaultEventProgressBarWidget bar)
    {
        bar = new();
        var track = Kit.Progress(UiRect.Row(30, 14, 0, left: 116), out bar.m_slider);
        bar.m_sliderImage = bar.m_slider.Fill!.Node.GetComponent<Graphic>()!;
        return new("Bar", rect: rect)
        {
            bar,
            (bar.m_canvasGroup = new CanvasGroup()),
            Token(UiRect.Box(92, 92, 46, 0, Anchor.Left, Anchor.Center), out bar.m_sliderHandleImage),
            Kit.Text("", 38, out bar.m_progressText, FontWeight.Bold, rect: UiRect.Row(54, -4, left: 116), alignment: HorizontalAlignment.Left),
            track,
        };
    }

    /// <summary>The popup of an event that ended before its prize was won.</summary>
    /// <param name="reached">The term that says how far the player came, if <paramref name="prize"/> doesn't show it.</param>
    public static Node TimeIsUp(BaseEventFinishPanel panel, Node prize, string reached = "")
    {
        panel.m_reachedTextKey = reached;
        return Kit.BadgePopup(panel, Kit.Badge("clock", Kit.Plum),
            Kit.Text("", 64, out panel.m_titleText, FontWeight.ExtraBold, rect: UiRect.Box(100, 90)).OneLine(),
            prize,
            Kit.Message(out panel.m_reachedText, "event.time_is_up", 40),
            Kit.MainButton("Ok", out _).With(out panel.m_okButton),
            CloseCross(out panel.m_closeButton));
    }

    /// <summary>A few words that come up for a while, and are in nobody's way. Asked for again, they nod.</summary>
    public static Node Bubble(string text, UiRect rect, out InfoPopupWidget bubble)
    {
        var words = Kit.Box(UiRect.Fill(), Kit.Ink, 40, Kit.Text(text, 38, FontWeight.SemiBold, Color.White, UiRect.Fill(left: 36, right: 36)));
        words.ActiveSelf = false;
        var nod = new TweenBounceComponent
        {
            m_scaleRoot = words,
            m_bounceInParameters = new TweenScaleParameters { Scale = new(1.06f) }.Lasting(0.1f, TweenEase.OutQuad),
            m_bounceOutParameters = new TweenScaleParameters { Scale = Vector3.One }.Lasting(0.16f, TweenEase.InOutSine),
        };
        bubble = new InfoPopupWithBounceWidget { m_animatedRoot = words, m_bounceComponent = nod };
        return new("Bubble", rect: rect) { bubble, nod, words, new MayCover("It comes for a moment, and is asked for.") };
    }

    /// <summary>The ground of a picture that explains something.</summary>
    public static Node Stage(UiRect rect, params IEnumerable<Node> children) => Kit.Box(rect, Kit.PaleSky, 40, children);

    /// <summary>One line of an event's rules, beside its picture.</summary>
    public static Node Rule(Node picture, string text, out Glyphora label, float alpha = 1) => new("Rule", rect: UiRect.Box(100, 180))
    {
        new CanvasGroup { Alpha = alpha },
        Kit.Box(UiRect.Box(140, 140, anchor: Anchor.Left), Kit.PaleSky, 40, picture),
        Kit.Text(text, 38, out label, color: Kit.SoftInk, rect: UiRect.Fill(left: 176), alignment: HorizontalAlignment.Left).WithEvenLines(),
    };

    public static Node Rule(string icon, string text, out Glyphora label, float alpha = 1) => Rule(Kit.Icon(icon, UiRect.Box(80, 80), Kit.Plum), text, out label, alpha);

    public static Node Rule(string icon, string text) => Rule(icon, text, out _);

    /// <summary>A drawn scene from edge to edge of such a ground.</summary>
    public static Node Scene(UiRect rect, string picture) =>
        new("Scene", rect: rect) { new Shape { Sprite = Resources.Load<Sprite>(picture), Corners = 40, RaycastTarget = false } };

    /// <summary>A few cells of a board. Blanks are still to be solved.</summary>
    public static Node Word(string letters, int tokenAt = -1, Node? token = null) => new("Word", rect: UiRect.Fill())
    {
        letters.Select((letter, i) => Kit.Box(UiRect.Box(120, 230, (i - (letters.Length - 1) / 2f) * 136), Kit.CardColor, 26,
        [
            i == tokenAt ? token! : Kit.Text($"{letter}", 92, FontWeight.Bold, rect: UiRect.Box(120, 130, 0, 40)),
            Kit.Box(UiRect.Box(84, 8, 0, -36), Kit.Ink.WithAlpha(0.3f), Corners.Round),
            Kit.Text($"{i * 7 % 23 + 3}", 44, FontWeight.SemiBold, Kit.SoftInk, UiRect.Box(120, 56, 0, -76)),
        ])),
    };

    /// <summary>Pages side by side that can be swiped. How many there are may be told later.</summary>
    public static Node Pages(Vector2 size, out EventPagesWidget pages)
    {
        var content = new UiRect { AnchorMin = Vector2.Zero, AnchorMax = new(0, 1), Pivot = Anchor.Left, SizeDelta = new(size.X, 0) };
        var scroll = new ScrollRect { IsHorizontal = true, IsVertical = false, Content = content, HasInertia = false };
        pages = new() { m_scrollSnap = new() { m_scrollRect = scroll }, m_pageWidth = size.X, m_paginator = new() };
        return new("Pages", rect: UiRect.Box(size.X, size.Y + 80))
        {
            pages,
            new Node("View", rect: UiRect.Row(size.Y)) { new TouchArea(), new RectMask(), scroll, pages.m_scrollSnap, new Node("Content", rect: content) },
            PageDots.Build(UiRect.Row(60, 0, 0), pages.m_paginator),
        };
    }

    /// <summary>Shows a node by letting it grow out of its place.</summary>
    public static Tween PopIn(this Node node)
    {
        node.ActiveSelf = true;
        return node.DOScale(Kit.PopIn(), reset: true);
    }
}
