/*
 * Builds a field to write in and a list that scrolls. Field joins a text, its selection, an editor
 * and a caret on one node, with a placeholder behind them, and hands out the TextField that holds
 * the editor. ScrollList hands out its content node, to which callers add their rows.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Ui;

public static partial class Kit
{
    /// <summary>A line to write in.</summary>
    /// <param name="placeholder">Stands there, pale, while it is empty.</param>
    /// <param name="lines">With more than one, what is written goes on in the next.</param>
    public static Node Field(string placeholder, out TextField field, UiRect? rect = null, float size = 44, int lines = 1)
    {
        var lineHeight = size * 1.36f;
        const float rim = 12;
        // Together with the rim this makes the text begin where the round corner ends: at size 44,
        // 12 + 18.8 = 30.8, which is also the corner's radius.
        var margin = size * 0.7f - rim;
        // Without styles: nothing that the player writes is markup.
        var text = new Glyphora
        {
            Font = Font(FontWeight.SemiBold), FontSize = size, Color = Ink, WordWrap = lines > 1, UseGlobalStylePreset = false,
            VerticalAlignment = lines > 1 ? VerticalAlignment.Top : VerticalAlignment.Middle, Padding = new(margin, 0, margin, 0),
        };
        // The same margins as the text's, so that both begin at one place. With several lines the
        // hint takes only the first one's height.
        var hint = Text(placeholder, size, out var hintText, color: PaleInk,
            rect: lines > 1 ? UiRect.Row(lineHeight, left: margin, right: margin) : UiRect.Fill(left: margin, right: margin),
            alignment: HorizontalAlignment.Left);
        var caret = new InputCaretRenderer { Color = Teal, Enabled = false };
        var selectable = new GlyphoraSelectable { SelectionHighlight = { Paint = PaintRef.Solid((Color32)Teal.WithAlpha(0.22f)) } };
        field = new TextField { Transition = ControlTransition.None, HasLines = lines > 1 };
        field.m_editor.CaretRenderer = caret;
        field.m_editor.Behaviors.Add(new PlaceholderDecorator { Target = hintText });
        // Each further line adds its height: three lines at size 44 make 130 + 2 * 59.84 = 249.68.
        // A given rectangle is taken as it is, whatever the number of lines.
        return new("Field", rect: rect ?? Wide(130 + (lines - 1) * lineHeight))
        {
            (field.m_frame = new Shape { Corners = size * 0.7f, BorderWidth = 4 }),
            new Node("Line", rect: lines > 1 ? UiRect.Fill(rim, 2 * rim, rim, 2 * rim) : UiRect.Fill(left: rim, right: rim))
            {
                new RectMask(),
                hint.OneLine(),
                new Node("Text", rect: UiRect.Fill()) { text, selectable, field.m_editor, field, new Node("Caret", rect: UiRect.Fill()) { caret } },
            },
        };
    }

    /// <summary>A window on more than fits: what is added to <paramref name="content"/> stands one below the other.</summary>
    public static Node ScrollList(UiRect rect, out ScrollRect scroll, out Node content, float spacing = 20)
    {
        // Starts without height; the fitter makes it as high as the column of its children
        // prefers.
        content = new Node("Content", rect: UiRect.Row(0))
        {
            new ColumnLayout { Spacing = spacing, ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
        };
        return new("List", rect: rect) { new TouchArea(), new RectMask(), (scroll = new ScrollRect { Content = content.Rect, Movement = ScrollMovement.Clamped }), content };
    }
}
