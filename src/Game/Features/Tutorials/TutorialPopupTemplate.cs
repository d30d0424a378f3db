/*
 * Builds the speech bubble that TutorialPopupWidget drives, and fills the widget's fields while
 * the nodes are made. A term given at the start makes the bubble ready for a tap, with the hint,
 * the tap area and touch blocking on; without one these are off until ShowWidget sets them. Speech
 * makes just the card, with portrait and words, and can be called without building a whole popup.
 */
using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>The Librarian, who explains the game, and what she says.</summary>
/// <param name="term">Words that are there from the start, and wait for a tap.</param>
/// <param name="height">Of its upper edge above the foot of the screen, until it is told another place.</param>
sealed class TutorialPopupTemplate(string term, float height) : Template<TutorialPopupWidget>
{
    const float Width = 980, PortraitSize = 140, Margin = 44;

    /// <summary>
    /// For the bubble that the steps of a lesson share: its words and place come later, with
    /// ShowWidget.
    /// </summary>
    public TutorialPopupTemplate() : this("", 0) { }

    protected override Node Build(TutorialPopupWidget popup)
    {
        var waitsForTap = term != "";
        // The pivot at the top makes the card grow downward from its place, while its fitter
        // replaces the height of 200.
        var card = Speech(UiRect.Box(Width, 200, pivot: Anchor.Top), term, out popup.m_messageText, popup.m_tapToContinueRoot = GoOn(waitsForTap));
        card.Add(new TutorialBubble());
        popup.m_rebuildTransfoms = [card.Rect!];
        return new("Message", rect: UiRect.Fill())
        {
            popup,
            (popup.m_canvasGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = waitsForTap }),
            (popup.m_popupRootTransform = new("Place", rect: UiRect.Box(0, 0, 0, height, Anchor.Bottom)) { card }),
            new Node("Tap", active: waitsForTap, rect: UiRect.Fill())
            {
                new TouchArea(),
                (popup.m_tapToContinueButton = new Button { Transition = ControlTransition.None, Navigation = new(NavigationMode.None) }),
            },
        };
    }

    /// <summary>A card with the portrait and some words, as high as they need.</summary>
    public static Node Speech(UiRect rect, string term, out Glyphora label, params IEnumerable<Node> below)
    {
        var words = Kit.Text(term, 42, out label, FontWeight.SemiBold, rect: UiRect.Box(100, 60), alignment: HorizontalAlignment.Left).WithEvenLines();
        label.WordWrap = true;
        // Even one short line takes 140 - 20 = 120, and with 44 above and below the card is at
        // least 208 high, enough for the portrait of 140.
        words.Add(new LayoutElement { MinHeight = PortraitSize - 20 });
        words.Add(new SizeFitter { Height = SizeFit.Preferred });
        var card = Kit.Card(rect, [Portrait(), words, .. below]);
        card.GetComponent<Shape>()!.RaycastTarget = false;
        // Left of the words 140 + 2 * 44 - 10 = 218 stay free for the portrait, which in the
        // bubble leaves them 980 - 218 - 44 = 718.
        card.Add(new ColumnLayout
        {
            Padding = new(Left: PortraitSize + 2 * Margin - 10, Bottom: Margin, Right: Margin, Top: Margin), Spacing = 14, ControlsWidth = true, ExpandsWidth = true,
        });
        card.Add(new SizeFitter { Height = SizeFit.Preferred });
        return card;
    }

    /// <summary>
    /// Kept out of the column's layout, so it stays in its corner and adds no height.
    /// </summary>
    static Node Portrait() => new("Portrait", rect: UiRect.Box(PortraitSize, PortraitSize, Margin - 6, -(Margin - 10), Anchor.TopLeft))
    {
        new Shape { Sprite = Townsperson.Find("Librarian")!.Portrait, Corners = Corners.Round, RaycastTarget = false },
        new LayoutElement { IgnoresLayout = true },
    };

    static Node GoOn(bool isShown) => new("Go on", active: isShown, rect: UiRect.Box(100, 52))
    {
        Kit.Text("lesson.go_on", 38, FontWeight.Bold, Kit.Teal, UiRect.Fill(right: 44), HorizontalAlignment.Right),
        Kit.Icon("chevron-right", UiRect.Box(40, 40, anchor: Anchor.Right), Kit.Teal),
    };
}
