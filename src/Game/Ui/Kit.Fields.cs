/*
 * Builds the node trees for a one-line text field and a scrolling list, and returns the parts a
 * caller needs through out parameters. Field makes the TextField first, because its wired label,
 * placeholder, marks and frame are stored in it while the nodes around it are built.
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
    public static Node Field(string placeholder, out TextField field, UiRect? rect = null, float size = 44)
    {
        field = new TextField { Transition = ControlTransition.None };
        var whole = UiRect.Fill();
        whole.Pivot = Anchor.Left;
        var text = Text("", size, out field.m_label, FontWeight.SemiBold, rect: whole, alignment: HorizontalAlignment.Left);
        var hint = Text(placeholder, size, out field.m_placeholder, color: IdleText, alignment: HorizontalAlignment.Left).OneLine();
        // Unwrapped, a long text runs past the mask, and TextField slides it into sight.
        field.m_label.WordWrap = false;
        // Both marks are children of the label's node, so they slide along with the text.
        text.Add(Mark(Teal.WithAlpha(0.22f), out field.m_selectionMark));
        text.Add(Mark(Teal, out field.m_caretMark));
        return new("Field", rect: rect ?? Wide(130))
        {
            (field.m_frame = new Shape { Corners = size * 0.7f, BorderWidth = 4 }),
            field,
            new Node("Line", rect: UiRect.Fill(left: size * 0.7f, right: size * 0.7f)) { new RectMask(), hint, text },
        };

        // Anchored left, so that an X position counts from the label's left edge. It starts
        // hidden, since nothing is being edited yet.
        Node Mark(Color color, out Shape shape) => new("Mark", active: false, rect: UiRect.Box(4, size * 1.3f, anchor: Anchor.Left))
        {
            (shape = new Shape { Color = color, Corners = 2, RaycastTarget = false }),
        };
    }

    /// <summary>A window on more than fits: what is added to <paramref name="content"/> stands one below the other.</summary>
    public static Node ScrollList(UiRect rect, out ScrollRect scroll, out Node content, float spacing = 20)
    {
        // The fitter takes its height from the column, so the content grows with what is added.
        content = new Node("Content", rect: UiRect.Row(0))
        {
            new ColumnLayout { Spacing = spacing, ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
        };
        return new("List", rect: rect) { new TouchArea(), new RectMask(), (scroll = new ScrollRect { Content = content.Rect, Movement = ScrollMovement.Clamped }), content };
    }
}
