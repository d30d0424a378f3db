/*
 * Draws a title bar and, while open, the rows handed to it beneath. The constructor builds the
 * card and passes a press on the title to the callback, without folding anything itself. The owner
 * sets IsOpen and then calls Show, which swaps the plus and minus icons and either hides the rows
 * or hangs them in.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.DebugTools;

/// <summary>A card of rows under a title that folds them away.</summary>
public sealed class DebugGroup
{
    readonly Node m_opens, m_closes;

    public DebugGroup(string title, UiRect rect, Action<DebugGroup> titlePressed)
    {
        Title = title;
        Header = new Button { Transition = ControlTransition.None };
        Header.Clicked += () => titlePressed(this);
        Node = new(title, rect: rect)
        {
            new Shape { Color = Kit.CardColor, Corners = 28 },
            new ColumnLayout { Padding = new(16, 8, 16, 8), Spacing = DebugKit.Gap, ControlsWidth = true, ExpandsWidth = true },
            new SizeFitter { Height = SizeFit.Preferred },
            new Node("Title", rect: UiRect.Box(100, DebugKit.Line))
            {
                new TouchArea(), Header,
                (m_opens = Kit.Icon("plus", UiRect.Box(32, 32, 14, anchor: Anchor.Left), Kit.SoftInk)),
                (m_closes = Kit.Icon("minus", UiRect.Box(32, 32, 14, anchor: Anchor.Left), Kit.SoftInk)),
                DebugKit.Label(title, out _, FontWeight.ExtraBold, rect: UiRect.Fill(left: 70, right: 60)),
            }.Lit(20),
        };
    }

    public string Title { get; }
    public Node Node { get; }
    public Button Header { get; }
    /// <summary>
    /// Setting it redraws nothing; the next Show applies it.
    /// </summary>
    public bool IsOpen { get; set; }

    /// <summary>Those that are in it now, also while it is folded.</summary>
    public IReadOnlyList<DebugRow> Rows { get; private set; } = [];

    /// <summary>A group without rows is not seen.</summary>
    public void Show(IReadOnlyList<DebugRow> rows)
    {
        (Rows, Node.ActiveSelf, m_opens.ActiveSelf, m_closes.ActiveSelf) = (rows, rows.Count > 0, !IsOpen, IsOpen);
        // The title is child 0, so row i goes to place i + 1.
        for (var i = 0; i < rows.Count; i++)
        {
            if (!IsOpen)
            {
                rows[i].Hide();
                continue;
            }
            // A row has a single node, so one that hangs elsewhere is moved here. Asking for Node
            // also builds it, which the folded branch avoids.
            if (rows[i].Node.Parent != Node) Node.Add(rows[i].Node);
            (rows[i].Node.SiblingIndex, rows[i].Node.ActiveSelf) = (i + 1, true);
            // Comes after the row is switched on, since Refresh returns at once for an inactive
            // node.
            rows[i].Refresh();
        }
    }
}
