using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.App;
using Zarnock.Game.Ui.Motion;

namespace Zarnock.Game.Ui;

/// <summary>
/// How everything in the game looks, once: colours, cards, buttons and the small parts that all screens are made of. Each call returns a
/// finished node; who needs its control takes it by the <c>out</c> parameter.
/// </summary>
public static partial class Kit
{
    public const float CardCorner = 48, ButtonCorner = 54;

    /// <summary>How far a button stands out, and sinks when it is pressed.</summary>
    public const float ButtonEdge = 10;

    /// <summary>The line around what Enter would press.</summary>
    public const float FocusWidth = 6;

    /// <summary>A rectangle of one colour, whose corners may be round.</summary>
    public static Node Box(UiRect rect, Color color, Corners corners = default, params IEnumerable<Node> children) => new Node("Box", rect: rect)
    {
        new Shape { Color = color, Corners = corners, RaycastTarget = false },
        children,
    }.ReadableOn(color);

    /// <summary>A sheet of paper with a soft shadow: the ground for whatever belongs together.</summary>
    public static Node Card(UiRect rect, params IEnumerable<Node> children) => new("Card", rect: rect)
    {
        new Shape { Color = CardColor, Corners = CardCorner, Shadow = new(Ink.WithAlpha(0.13f), new(0, -10), 40) },
        children,
    };

    /// <summary>A card in the middle of the screen with its parts one below the other, each as wide as the card allows.</summary>
    public static Node Card(float width, float height, params IEnumerable<Node> children)
    {
        var card = Card(UiRect.Box(width, height), children);
        card.Add(new ColumnLayout { Padding = Edges.All(70), Spacing = 30, ControlsWidth = true, ExpandsWidth = true });
        return card;
    }

    /// <summary>A small thick plate, such as a key or a lock over a word.</summary>
    public static Node Plate(UiRect rect, Color color, Color edge, float edgeHeight = 8, float corner = 20, params IEnumerable<Node> children) => new("Plate", rect: rect)
    {
        new Shape { Color = color, Corners = corner, EdgeColor = edge, EdgeHeight = edgeHeight },
        children,
    };

    /// <summary>A round-ended card for a number and its picture.</summary>
    public static Node Pill(UiRect rect, params IEnumerable<Node> children) => new("Pill", rect: rect)
    {
        new Shape { Color = CardColor, Corners = Corners.Round, EdgeColor = Ink.WithAlpha(0.1f), EdgeHeight = 4 },
        children,
    };

    /// <summary>The one clear thing to do on a screen.</summary>
    public static Node MainButton(UiRect rect, out Button button, params IEnumerable<Node> children) =>
        RaisedButton(rect, Teal, TealEdge, out button, children);

    /// <summary>An offer beside the main way: a reward, a video.</summary>
    public static Node SecondButton(UiRect rect, out Button button, params IEnumerable<Node> children) =>
        RaisedButton(rect, Gold, GoldEdge, out button, children);

    /// <summary>A button that stands on a darker edge and sinks onto it when pressed.</summary>
    public static Node RaisedButton(UiRect rect, Color color, Color edge, out Button button, params IEnumerable<Node> children)
    {
        var face = new Shape { Color = color, Corners = ButtonCorner, RaycastTarget = false };
        var ground = new Shape { Color = edge, Corners = ButtonCorner, RaycastTarget = false };
        return new Node("Button", rect: rect)
        {
            new TouchArea(),
            (button = new Button { Transition = ControlTransition.None }),
            new ButtonLook(button, face, ground),
            new ButtonClickSound(),
            new Node("Edge", rect: UiRect.Fill(bottom: -ButtonEdge, top: ButtonEdge)) { ground },
            new Node("Face", rect: UiRect.Fill()) { face, children }.ReadableOn(color),
        };
    }

    /// <summary>Lets a button without a face of its own show that the pointer is over it, or that the keys have come to it, and click.</summary>
    /// <param name="reach">By so much the light is wider on each side.</param>
    public static Node Lit(this Node button, Corners corners, float reach = 0) => button.Lit(corners, UiRect.Fill(left: -reach, right: -reach));

    /// <param name="around">For a button that is more than its own rectangle.</param>
    public static Node Lit(this Node button, Corners corners, UiRect around, bool isOnDark = false)
    {
        var light = new Shape { Corners = corners, RaycastTarget = false };
        button.Add(new ButtonClickSound());
        button.Add(new Node("Light", rect: around) { light, new ButtonLight(button.GetComponent<Button>()!, light, isOnDark) });
        return button;
    }

    /// <summary>Leaves something out until its screen knows that it is wanted.</summary>
    public static Node Later(this Node node)
    {
        node.ActiveSelf = false;
        return node;
    }

    /// <summary>A quiet way out or back.</summary>
    public static Node PlainButton(UiRect rect, out Button button, params IEnumerable<Node> children)
    {
        var face = new Shape { Color = PaleTeal, Corners = ButtonCorner, RaycastTarget = false };
        return new Node("Button", rect: rect)
        {
            new TouchArea(),
            (button = new Button { Transition = ControlTransition.None }),
            new ButtonLook(button, face, ground: null),
            new ButtonClickSound(),
            new Node("Face", rect: UiRect.Fill()) { face, children },
        };
    }

    /// <summary>A small card with a picture: the way to a neighbouring screen.</summary>
    public static Node IconButton(string icon, UiRect rect, out Button button)
    {
        var face = new Shape { Color = CardColor, Corners = 36, EdgeColor = Ink.WithAlpha(0.1f), EdgeHeight = 4, RaycastTarget = false };
        return new Node("Button", rect: rect)
        {
            new TouchArea(),
            (button = new Button { Transition = ControlTransition.None }),
            new ButtonLook(button, face, ground: null),
            new ButtonClickSound(),
            new Node("Face", rect: UiRect.Fill()) { face, Icon(icon, UiRect.Box(56, 56)) },
        };
    }

    public static Node Switch(UiRect rect, out Switch toggle)
    {
        var (track, knob) = (new Shape { Corners = Corners.Round }, new Shape { Corners = Corners.Round, RaycastTarget = false });
        rect.SizeDelta = new(150, 84);
        return new Node("Switch", rect: rect)
        {
            track,
            (toggle = new Switch(track, knob)),
            new Node("Knob", rect: UiRect.Box(68, 68, 8, anchor: Anchor.Left)) { knob },
        };
    }

    /// <summary>A turning ring of dots, each paler than the one before: it seems to chase its own end. It is inactive until there is something to wait for.</summary>
    public static Node Spinner(float size, Color color)
    {
        const int Count = 8;
        return new("Spinner", active: false, rect: UiRect.Box(size, size))
        {
            new Turning(),
            Enumerable.Range(0, Count).Select(i =>
            {
                var (sin, cos) = MathF.SinCos(i * MathF.Tau / Count);
                return Box(UiRect.Box(size * 0.19f, size * 0.19f, cos * size * 0.4f, sin * size * 0.4f), color.WithAlpha(1 - i / (float)Count), Corners.Round);
            }),
        };
    }

    /// <summary>Shows how far something has come; its value runs from 0 to 1.</summary>
    public static Node Progress(UiRect rect, out Slider slider, Color? color = null)
    {
        var height = rect.SizeDelta.Y;
        var fill = new Node("Fill", rect: new UiRect { AnchorMin = Vector2.Zero, AnchorMax = Vector2.One, SizeDelta = new(height, 0), Pivot = Anchor.Left })
        {
            new Shape { Color = color ?? Gold, Corners = Corners.Round, RaycastTarget = false },
        };
        slider = new Slider { Transition = ControlTransition.None, IsInteractable = false, Fill = fill.Rect };
        return new Node("Progress", rect: rect)
        {
            new Shape { Color = Track, Corners = Corners.Round, RaycastTarget = false },
            slider,
            // The fill is never narrower than high, and so always a pill.
            new Node("Way", rect: UiRect.Fill(right: height)) { fill },
        };
    }

    /// <summary>On gold nobody can read white: there, white words and signs are of ink. A picture that is told later keeps its own colours.</summary>
    static Node ReadableOn(this Node ground, Color color)
    {
        if (color != Gold) return ground;
        foreach (var graphic in ground.FindAllBelow<Graphic>(inactive: true))
            if (graphic.Color == Color.White && graphic is not Image { Sprite: null }) graphic.Color = Ink;
        return ground;
    }

    /// <summary>Words that stand on the dimmed screen itself need it darker.</summary>
    public const float DimWithoutCard = 0.98f;

    /// <summary>Darkens the screen behind a popup.</summary>
    public static Node Dim(out CanvasGroup fade, float alpha = 0.62f) => new(DimName, rect: UiRect.Fill())
    {
        (fade = new CanvasGroup { Alpha = alpha }),
        new Shape { Color = Ink },
        new WindowGround(),
    };

    /// <summary>The line around a button that the keys have come to. On a screen that is dimmed as dark as ink, ink would not be seen.</summary>
    internal static Color FocusColor(Node button, Color face)
    {
        Node? dim = null;
        for (var part = button.Parent; part is not null && dim is null && part.GetComponent<Shape>()?.Color != CardColor; part = part.Parent)
            dim = part.Children.FirstOrDefault(static beside => beside.Name == DimName);
        return dim?.GetComponent<CanvasGroup>()?.Alpha >= DimWithoutCard ? face == Gold ? CardColor : Gold : Ink;
    }
}
