/*
 * Builds a card with a column layout that holds a single model row. Build registers that row with
 * the menu as an item without a command, together with the Row template it came from.
 * GlyphoraContextMenu then hides it and has the same template create a row for each entry to show.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>A small card with a row for each entry that can run. It is measured in points, as everything on the overlay.</summary>
public sealed class ListMenuTemplate : Template<GlyphoraContextMenu>
{
    /// <summary>Without one, the system's.</summary>
    public GlyphoraFont? Font { get; init; }
    public Color Paper { get; init; } = Color.White;
    public Color Ink { get; init; } = new(0.13f, 0.13f, 0.15f);
    public Color Highlight { get; init; } = new(0.86f, 0.91f, 1);

    protected override Node Build(GlyphoraContextMenu menu)
    {
        var rows = new Row(this);
        var model = rows.Create().Node;
        // Label has to lie inside Target, or the menu's LabelIndex throws, and without Template no
        // rows are made. WhenUnavailable is left at Hide, so an entry that can't run gets no row.
        menu.Items.Add(new() { Target = model, Label = model.FindBelow<GlyphoraBase>(inactive: true), Template = rows });
        return new("ContextMenu")
        {
            menu,
            new CanvasGroup(),
            new Shape { Color = Paper, Corners = 10, BorderWidth = 1, BorderColor = Ink.WithAlpha(0.15f), Shadow = new(Ink.WithAlpha(0.2f), new(0, -3), 10) },
            new ColumnLayout { Padding = Edges.All(5), ControlsWidth = true, ControlsHeight = true, ExpandsWidth = true, ExpandsHeight = false },
            new SizeFitter { Width = SizeFit.Preferred, Height = SizeFit.Preferred },
            model,
        };
    }

    sealed class Row(ListMenuTemplate look) : Template<Button>
    {
        protected override Node Build(Button button)
        {
            button.Navigation = new(NavigationMode.None);
            // The keys highlight a row through the same pointer events, so Highlighted serves
            // both.
            button.Colors = new() { Normal = look.Paper, Disabled = look.Paper, Highlighted = look.Highlight, Pressed = look.Highlight, FadeDuration = 0 };
            return new("Row")
            {
                new Shape { Corners = 6 },
                button,
                new RowLayout { Padding = new(12, 6, 24, 6), ControlsWidth = true, ControlsHeight = true },
                new Node("Title") { new Glyphora { Font = look.Font, FontSize = 15, Color = look.Ink, WordWrap = false, RaycastTarget = false } },
            };
        }
    }
}
