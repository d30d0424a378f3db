/*
 * Builds the node of a SolitaireCardView, and loose pictures of cards for use without a view.
 * Build stacks back and front under one moving node and fills the view's wired fields. Both the
 * live front and the pictured one come from the same private method, so they look alike.
 */
using Halvane;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>A card looks like the cell that it is made for: a letter over a line.</summary>
sealed class SolitaireCardTemplate : Template<SolitaireCardView>
{
    /// <summary>
    /// The info popup repeats 168 and 216 as plain numbers for its empty slot, so a new size must
    /// go there as well.
    /// </summary>
    public const float Width = 168, Height = 216, Corner = 26;

    protected override Node Build(SolitaireCardView card)
    {
        var front = Front("", UiRect.Fill(), out card.m_outlineSource, out card.m_lineSource, out card.m_symbolSource);
        card.m_frontRoot = front.Rect!;
        // The card lets raycasts through to what lies beneath it. The palette binder just stores
        // the accent in m_lineColor; the line takes it when OnSpawned or a blink next paints it.
        return new("Card", rect: UiRect.Box(Width, Height))
        {
            card,
            (card.m_canvasGroup = new CanvasGroup { BlocksRaycasts = false }),
            (card.m_paletteBinders = new()),
            new PaletteBinder<ColorData>("accent_color", accent => card.m_lineColor = accent.Color),
            new Node("Moving", rect: card.m_animRoot = UiRect.Fill()) { Back(card.m_backRoot = UiRect.Fill()), front },
        };
    }

    /// <summary>Only a picture of a card.</summary>
    public static Node Front(string letter, float x = 0, float y = 0, float angle = 0)
    {
        var front = Front(letter, UiRect.Box(Width, Height, x, y), out _, out _, out _);
        front.LocalRotation = EulerAngles.ToRotation(new(0, 0, angle));
        return front;
    }

    /// <summary>
    /// The teal field is inset by 7, so its corner is 26 - 7 = 19 and runs parallel to the edge.
    /// </summary>
    public static Node Back(UiRect rect) => Kit.Box(rect, Kit.CardColor, Corner,
        Kit.Box(UiRect.Fill(7, 7, 7, 7), Kit.Teal, Corner - 7,
            Outline(UiRect.Fill(12, 12, 12, 12), Color.White.WithAlpha(0.35f), 10),
            Kit.Icon("spark", UiRect.Box(64, 64), Color.White.WithAlpha(0.85f))).Colored("accent_color"));

    /// <summary>Where a card may lie.</summary>
    public static Node Outline(UiRect rect, Color color, float corner = Corner) => new("Outline", rect: rect)
    {
        new Shape { Color = Color.Clear, Corners = corner, BorderWidth = 3, BorderColor = color, RaycastTarget = false },
    };

    /// <summary>
    /// The outline is a full-size shape under a slightly smaller paper box, so colouring it colours
    /// just the rim.
    /// </summary>
    static Node Front(string letter, UiRect rect, out Graphic outline, out Graphic line, out Glyphora symbol) => new("Front", rect: rect)
    {
        (outline = new Shape { Color = Kit.PaperEdge, Corners = Corner, RaycastTarget = false }),
        Kit.Box(UiRect.Fill(3, 7, 3, 3), Kit.CardColor, Corner - 3),
        Kit.Text(letter, 104, out symbol, FontWeight.Bold, rect: UiRect.Box(Width, 140, 0, 20)),
        new Node("Line", rect: UiRect.Box(76, 8, 0, -56)) { (line = new Shape { Color = Kit.Teal, Corners = Corners.Round, RaycastTarget = false }) },
    };
}
