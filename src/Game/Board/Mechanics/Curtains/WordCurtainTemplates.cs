/*
 * Builds the nodes from which the curtain pools are filled. Each template puts the widget on the
 * root node and hands it the images, groups and containers it works with, so a part added to a
 * widget must be assigned here too.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Board;

sealed class CrystalWordCurtainItemTemplate : Template<CrystalWordCurtainItemWidget>
{
    protected override Node Build(CrystalWordCurtainItemWidget slot)
    {
        // Both icons fill the slot, with the gold key after the hollow one. The default size of 54
        // repeats the size of the box below, so change them together.
        var (hollow, key) = (Kit.Icon("diamond", UiRect.Fill(), CurtainLooks.Hollow), Kit.Icon("diamond", UiRect.Fill(), Kit.Gold));
        (slot.m_hollowImage, slot.m_iconImage, slot.m_defaultSize) = (hollow.GetComponent<Image>()!, key.GetComponent<Image>()!, new(54));
        return new("Slot", rect: UiRect.Box(54, 54)) { slot, hollow, key };
    }
}

/// <summary>The keys sit on the frame's left edge, in the gap between two words: above and below it are numbers that the player needs.</summary>
sealed class CrystalWordKeyTemplate : Template<CrystalWordKeyWidget>
{
    /// <summary>
    /// The fields are filled while the arguments are evaluated. The container has no size of its
    /// own: it is a point 17 left of the word's edge, around which the layout group centres the
    /// keys.
    /// </summary>
    protected override Node Build(CrystalWordKeyWidget key) => CurtainLooks.Root(key,
        CurtainLooks.Border(UiRect.Fill(-6, -12, -6, 1), corner: 20, width: 4, out key.m_borderImage, out key.m_borderGroup),
        new Node("Keys", rect: key.m_itemsContainer = UiRect.Box(0, 0, -17, anchor: Anchor.Left))
        {
            (key.m_manualLayoutGroup = new VerticalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center }),
        });
}

sealed class NumericWordCurtainPartTemplate : Template<NumericWordCurtainPartWidget>
{
    protected override Node Build(NumericWordCurtainPartWidget part)
    {
        // Both shades fill the same stripe, and the widget receives the two graphics separately.
        var (dark, light) = (CurtainLooks.Stripe(UiRect.Fill(), 0), CurtainLooks.Stripe(UiRect.Fill(), 1));
        (part.m_image1, part.m_image2) = (dark.GetComponent<Graphic>()!, light.GetComponent<Graphic>()!);
        return new("Stripe", rect: UiRect.Box(37, 129)) { part, dark, light };
    }
}
