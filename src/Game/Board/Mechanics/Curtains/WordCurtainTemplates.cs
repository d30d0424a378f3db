using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Motion;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Layouts;

namespace Zarnock.Game.Board;

sealed class CrystalWordCurtainTemplate : Template<CrystalWordCurtainWidget>
{
    protected override Node Build(CrystalWordCurtainWidget curtain)
    {
        var plate = new Node("Plate", rect: curtain.m_scaleTransform = UiRect.Fill())
        {
            (curtain.m_canvasGroup = new CanvasGroup()),
            CurtainLooks.Plate(),
            CurtainLooks.Border(UiRect.Fill(8, 8, 8, 8), corner: 18, width: 3, out curtain.m_borderImage, out curtain.m_borderGroup),
            CurtainLooks.Row(curtain.m_itemsContainer = UiRect.Fill(top: 10), out curtain.m_manualLayoutGroup),
            CurtainLooks.Locker(UiRect.Box(0, 0, 0, -6, Anchor.Top), out curtain.m_lockerWidget, out curtain.m_lockerImage),
        };
        return CurtainLooks.Root(curtain, new Node("Place", rect: curtain.m_localTransform = UiRect.Fill()) { plate, CurtainLooks.Tap(out curtain.m_button) });
    }
}

sealed class CrystalWordCurtainItemTemplate : Template<CrystalWordCurtainItemWidget>
{
    protected override Node Build(CrystalWordCurtainItemWidget slot)
    {
        var (hollow, key) = (Kit.Icon("diamond", UiRect.Fill(), CurtainLooks.Hollow), Kit.Icon("diamond", UiRect.Fill(), Kit.Gold));
        (slot.m_hollowImage, slot.m_iconImage, slot.m_defaultSize) = (hollow.GetComponent<Image>()!, key.GetComponent<Image>()!, new(54));
        return new("Slot", rect: UiRect.Box(54, 54)) { slot, hollow, key };
    }
}

/// <summary>The keys sit on the frame's left edge, in the gap between two words: above and below it are numbers that the player needs.</summary>
sealed class CrystalWordKeyTemplate : Template<CrystalWordKeyWidget>
{
    protected override Node Build(CrystalWordKeyWidget key) => CurtainLooks.Root(key,
        CurtainLooks.Border(UiRect.Fill(-6, 1, -6, 1), corner: 20, width: 4, out key.m_borderImage, out key.m_borderGroup),
        new Node("Keys", rect: key.m_itemsContainer = UiRect.Box(0, 0, -17, anchor: Anchor.Left))
        {
            (key.m_manualLayoutGroup = new VerticalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center }),
        });
}

sealed class CrystalWordKeyItemTemplate : Template<CrystalWordKeyItemWidget>
{
    protected override Node Build(CrystalWordKeyItemWidget item)
    {
        var (ground, icon) = (Kit.Box(UiRect.Fill(), Kit.Plum, Corners.Round), Kit.Icon("diamond", UiRect.Fill(3, 3, 3, 3), Kit.Gold));
        (item.m_shadowImage, item.m_iconImage, item.m_defaultSize) = (ground.GetComponent<Graphic>()!, icon.GetComponent<Image>()!, new(42));
        return new("Key", rect: UiRect.Box(42, 42))
        {
            item,
            (item.m_canvasGroup = new CanvasGroup()),
            (item.m_lockAnimation = new LockAnimation { m_lockScaleRoot = icon, m_scaleInParameters = TweenSets.Scale(1, 1.7f, 0.14f), m_scaleOutParameters = TweenSets.Scale(1.7f, 1, 0.2f) }),
            ground,
            icon,
        };
    }
}

sealed class NumericWordCurtainTemplate : Template<NumericWordCurtainWidget>
{
    protected override Node Build(NumericWordCurtainWidget curtain)
    {
        curtain.m_scaleRoot = UiRect.Fill();
        curtain.m_scaleRoot.Pivot = Anchor.Top;
        var cloth = new Node("Cloth", rect: curtain.m_scaleRoot)
        {
            // Nothing of the word shows between the tips of the stripes.
            Kit.Box(UiRect.Fill(4, 14, 4), Kit.PlumEdge),
            CurtainLooks.Row(curtain.m_itemsContainer = UiRect.Row(129), out var stripes),
            CurtainLooks.Row(curtain.m_indexesContainer = UiRect.Box(0, 0), out var numbers),
        };
        (curtain.m_layoutGroup, curtain.m_indexesLayoutGroup, numbers.Spacing) = (stripes, numbers, 8);
        return CurtainLooks.Root(curtain, new Node("Place", rect: curtain.m_localRoot = UiRect.Fill(-curtain.m_horizontalOffset, 0, -curtain.m_horizontalOffset))
        {
            (curtain.m_canvasGroup = new CanvasGroup()),
            cloth,
            CurtainLooks.Rod(),
            CurtainLooks.Locker(UiRect.Box(0, 0, anchor: Anchor.Top), out curtain.m_lockerWidget, out _),
            CurtainLooks.Tap(out curtain.m_button),
        });
    }
}

sealed class NumericWordCurtainPartTemplate : Template<NumericWordCurtainPartWidget>
{
    protected override Node Build(NumericWordCurtainPartWidget part)
    {
        var (dark, light) = (CurtainLooks.Stripe(UiRect.Fill(), 0), CurtainLooks.Stripe(UiRect.Fill(), 1));
        (part.m_image1, part.m_image2) = (dark.GetComponent<Graphic>()!, light.GetComponent<Graphic>()!);
        return new("Stripe", rect: UiRect.Box(37, 129)) { part, dark, light };
    }
}

sealed class NumericWordCurtainIndexTemplate : Template<NumericWordCurtainIndexWidget>
{
    protected override Node Build(NumericWordCurtainIndexWidget index)
    {
        var sparks = new ParticleSettings
        {
            Sprite = Resources.Load<Sprite>("spark"), StartColor = Kit.Gold, Life = (0.3f, 0.5f), Size = (14, 26), Angle = (0, 90),
            SizeOverLife = new(new CurveKey(0, 1), new CurveKey(1, 0)),
        };
        index.m_trailEffect = new(sparks with { IsLooping = true, Rate = 50, Speed = (10, 50), StaysInWorld = true }, playsByItself: false);
        index.m_explodeEffect = new(sparks with { Duration = 0.1f, Bursts = [new(0, 8)], Speed = (260, 420), Drag = 0.98f }, playsByItself: false);
        var disc = new Node("Disc", rect: index.m_scaleTransform = UiRect.Fill())
        {
            (index.m_canvasGroup = new CanvasGroup()),
            Kit.Box(UiRect.Fill(), Kit.CardColor, Corners.Round),
            (index.m_unlockedRoot = Kit.Box(UiRect.Fill(), Kit.Gold, Corners.Round)),
            Kit.Text("", 30, out index.m_indexText, FontWeight.Bold),
        };
        index.m_indexText.WordWrap = false;
        return new("Number", rect: UiRect.Box(58, 58)) { index, new Node("Trail") { index.m_trailEffect }, disc, new Node("Sparks") { index.m_explodeEffect } };
    }
}

/// <summary>What curtains are made of, on the board and where they are explained.</summary>
static class CurtainLooks
{
    public static readonly Color Hollow = Color.White.WithAlpha(0.28f);

    public static Node Root(BaseWordCurtainWidget widget, params IEnumerable<Node> parts)
    {
        var sizes = new WordCurtainBoolBinder(widget, "default_curtain_size");
        widget.m_paletteBinders = [sizes];
        return new(widget.GetType().Name, tag: ManualLayoutItem.IgnoreLayoutTag, rect: UiRect.Box(264, 132)) { widget, sizes, parts };
    }

    public static Node Plate() => Kit.Plate(UiRect.Fill(), Kit.Plum, Kit.PlumEdge, corner: 24);
    public static Node Stripe(UiRect rect, int index) => Kit.Box(rect, index % 2 == 0 ? Kit.Plum : Color.Hex("8977B6"), new Corners(0, 0, 18, 18));
    public static Node Rod() => Kit.Box(UiRect.Row(12, 4, left: -5, right: -5), Kit.PlumEdge, Corners.Round);

    public static Node Border(UiRect rect, float corner, float width, out Shape border, out CanvasGroup group) => new("Border", rect: rect)
    {
        (group = new CanvasGroup()),
        (border = new Shape { Color = Color.Clear, Corners = corner, BorderWidth = width, BorderColor = Kit.Gold, RaycastTarget = false }),
    };

    /// <summary>Its parts stand side by side in its middle.</summary>
    public static Node Row(UiRect rect, out ManualLineLayoutGroup layout) => new("Row", rect: rect)
    {
        (layout = new HorizontalManualLayoutGroup { Alignment = MainAxisAlignment.Center, CrossAlignment = CrossAxisAlignment.Center }),
    };

    /// <summary>A small lock on a dark disc.</summary>
    public static Node Locker(UiRect place, out LockerWidget locker, out Graphic picture)
    {
        locker = new LockerTemplate().Create();
        (locker.Rect.SizeDelta, picture) = (new Vector2(30), locker.m_images[0].Image);
        picture.Color = Kit.CardColor;
        var disc = Kit.Box(UiRect.Fill(-7, -7, -7, -7), Kit.PlumEdge, Corners.Round);
        locker.m_rectTransform.Node.Add(disc);
        disc.MoveFirst();
        return new("Lock", rect: place) { locker.Node };
    }

    public static Node Tap(out Button button) => new("Tap", rect: UiRect.Fill())
    {
        new TouchArea(),
        (button = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) }),
    };
}
