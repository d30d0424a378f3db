/*
 * Lists the gallery's pages as buttons in a scrolling column. Build makes an entry for each page
 * except the one whose template is this list itself. A click goes from the button through
 * TemplateList.Choose to the Chosen event, so the subscriber decides what happens with the name.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Gallery;

/// <summary>Tells which template the player chose.</summary>
sealed class TemplateList : UiComponent
{
    public event Action<string>? Chosen;

    /// <summary>
    /// Without a subscriber the choice is dropped silently.
    /// </summary>
    public void Choose(string name) => Chosen?.Invoke(name);
}

/// <summary>The names of all templates, to be clicked.</summary>
sealed class ListTemplate : Template<TemplateList>
{
    protected override Node Build(TemplateList list)
    {
        // The row starts with height 0; the fitter takes the height from the column, so the
        // scrolled length follows the number of entries.
        var content = new Node("Content", rect: UiRect.Row(0))
        {
            new ColumnLayout { Spacing = 20, Padding = Edges.All(30), ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
            Gallery.Pages.Where(page => page.Template != this).Select(page => Entry(list, page.Name)),
        };
        var handle = new Node("Handle", rect: UiRect.Fill()) { new Shape { Color = Kit.Line, Corners = Corners.Round } };
        // The bar gets the rect of the node that draws the handle, so moving one moves the other.
        var bar = new Scrollbar { Direction = BarDirection.BottomToTop, Handle = handle.Rect };
        return new("List", rect: UiRect.Fill())
        {
            list,
            new Shape { Color = Kit.Paper },
            Kit.Title("Gallery", UiRect.Row(120, -60)),
            new Node("View", rect: UiRect.Fill(40, 40, 40, 200))
            {
                new TouchArea(),
                new RectMask { Softness = new(0, 30) },
                new ScrollRect { Content = content.Rect, VerticalBar = bar },
                content,
                new Node("Bar", rect: new UiRect { AnchorMin = Anchor.BottomRight, AnchorMax = Anchor.TopRight, Pivot = Anchor.Right, SizeDelta = new(12, -60) })
                {
                    new TouchArea(), bar, handle,
                },
            },
        };
    }

    static Node Entry(TemplateList list, string name)
    {
        // The column controls the width, so what counts here is the height of 110.
        var entry = Kit.PlainButton(UiRect.Box(100, 110), out var button, Kit.ButtonText(name, Kit.Teal, 40));
        button.Clicked += () => list.Choose(name);
        return entry;
    }
}
