/*
 * Builds a dropdown out of a widget, a list that hangs below and a button that fills the given
 * rectangle. The widget gets references to these parts while the tree is put together, and a
 * template for its items.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Ui;

public static partial class Kit
{
    /// <summary>A quiet button that shows a value, and unfolds the others below it.</summary>
    public static Node Dropdown(UiRect rect, string icon, out DropdownAnimatedWidget dropdown)
    {
        // The list begins 12 below the button: for a rectangle 100 high, y is -112. Its own height
        // starts at 0.
        dropdown = new()
        {
            m_dropdownItemTemplate = Template.Of<DropdownItemTemplate>(), m_contentRoot = UiRect.Row(0, -rect.SizeDelta.Y - 12), m_topOffset = 16, m_bottomOffset = 16,
        };
        // The list's node takes the same rectangle that the widget holds as m_contentRoot, so both
        // speak of one place.
        return new("Dropdown", rect: rect)
        {
            dropdown,
            new Node("List", rect: dropdown.m_contentRoot) { new Shape { Color = Ink, Corners = 36 }, new RectMask() },
            PlainButton(UiRect.Fill(), out _,
                Icon(icon, UiRect.Box(56, 56, 34, anchor: Anchor.Left), Teal),
                Text("", 42, FontWeight.Bold, Teal, UiRect.Fill(left: 96, right: 24)).OneLine()).With(out dropdown.m_openButton),
        };
    }

    sealed class DropdownItemTemplate : Template<DropdownAnimatedItem>
    {
        protected override Node Build(DropdownAnimatedItem item)
        {
            // The list's ground is Ink, so words that aren't chosen need a light colour.
            item.m_unselectTextColorParameters.Color = CardColor;
            return new Node("Item", rect: UiRect.Row(100, left: 16, right: 16))
            {
                item,
                new TouchArea(),
                (item.m_targetButton = new Button { Transition = ControlTransition.None }),
                new Node("Chosen", rect: UiRect.Fill()) { (item.m_frameSelectedSource = new Shape { Color = PaleTeal.WithAlpha(0), Corners = 24, RaycastTarget = false }) },
                Text("", 42, out item.m_buttonText, FontWeight.Bold).OneLine(),
            }.Lit(24, UiRect.Fill(), isOnDark: true);
        }
    }
}
