/*
 * Builds the small controls from which the debug console is put together, as nodes in the style of
 * Kit. Label and Key make parts, Sized gives a part its width, and Bar lays parts out in a row by
 * those widths. Methods with an out parameter hand back the component inside the node, so that the
 * caller can subscribe to it or change it later.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.DebugTools;

/// <summary>The game's look in the small sizes of a tool.</summary>
static class DebugKit
{
    public const float Line = 76, Gap = 10, FontSize = 30;

    static readonly Color s_error = Color.Hex("B23A2E"), s_warning = Color.Hex("8A5F10");

    public static Color ColorOf(ConsoleKind kind) => kind switch { ConsoleKind.Error => s_error, ConsoleKind.Warning => s_warning, _ => Kit.Ink };

    /// <summary>Parts side by side. Those without a width share what is left.</summary>
    public static Node Bar(UiRect rect, params IEnumerable<Node> parts) => new("Bar", rect: rect)
    {
        new RowLayout { Spacing = Gap, Alignment = Anchor.Left, ControlsWidth = true },
        parts,
    };

    /// <summary>
    /// With a width the part is fixed at it; with 0 it is flexible and takes a share of the rest.
    /// In a Bar 500 wide, a part of 76 leaves 500 − 76 − 10 = 414 for a second one of 0.
    /// </summary>
    public static Node Sized(this Node part, float width = 0)
    {
        part.Add(new LayoutElement { MinWidth = width, PreferredWidth = width, FlexibleWidth = width > 0 ? 0 : 1 });
        return part;
    }

    /// <summary>A text as it stands, also one that happens to be a term.</summary>
    public static Node Label(string text, out Glyphora label, FontWeight weight = FontWeight.SemiBold, Color? color = null, UiRect? rect = null,
        HorizontalAlignment alignment = HorizontalAlignment.Left)
    {
        // Built empty and filled afterwards, so that Kit.Text does not get to see the text.
        var node = Kit.Text("", FontSize, out label, weight, color, rect ?? UiRect.Box(100, Line), alignment).OneLine();
        (label.Text, label.MinFontSize) = (text, 16);
        return node;
    }

    public static Node Key(out Button button, params IEnumerable<Node> face)
    {
        var key = Kit.PlainButton(UiRect.Box(100, Line), out button, face);
        // Relies on PlainButton having a Shape below it; without one this throws.
        key.FindBelow<Shape>(inactive: true)!.Corners = 20;
        return key;
    }

    public static Node Key(string text, out Button button, float width = 0) =>
        Key(out button, Label(text, out _, FontWeight.Bold, Kit.Teal, UiRect.Fill(left: 14, right: 14), HorizontalAlignment.Center)).Sized(width);

    public static Node IconKey(string icon, out Button button) => Key(out button, Kit.Icon(icon, UiRect.Box(36, 36), Kit.Teal)).Sized(Line);

    public static Node Field(string placeholder, out Ui.Widgets.TextField field) => Kit.Field(placeholder, out field, UiRect.Box(100, Line), FontSize);

    /// <summary>A list with a bar at its side.</summary>
    public static Node List(UiRect rect, out ScrollRect scroll, out Node content)
    {
        // The list ends this far from the right edge and the bar fills the strip. The handle looks
        // 54 − 24 − 12 = 18 wide, while the touch area covers all 54.
        const float BarWidth = 54;
        var list = Kit.ScrollList(UiRect.Fill(right: BarWidth), out scroll, out content, Gap);
        var handle = new Node("Handle", rect: UiRect.Fill(left: 24, right: 12)) { new Shape { Color = Kit.Line, Corners = Corners.Round } };
        scroll.VerticalBar = new() { Direction = BarDirection.BottomToTop, Handle = handle.Rect, Transition = ControlTransition.None };
        var side = new UiRect { AnchorMin = Anchor.BottomRight, AnchorMax = Anchor.TopRight, Pivot = Anchor.Right, SizeDelta = new(BarWidth, 0) };
        return new("Scrolled", rect: rect) { list, new Node("Scrollbar", rect: side) { new TouchArea(), scroll.VerticalBar, handle } };
    }
}
