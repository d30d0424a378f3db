/*
 * Builds the nodes of the card table and fills the fields through which the controllers and views
 * reach them. Create puts the whole together and returns the deck controller; Streak makes the
 * separate badge that sits on the table's edge. The private helpers each build one piece, and many
 * assign fields inside the initialisers or through out parameters, so a piece must be built before
 * another reads its fields. Sizes and places are computed from the constants at the top, with the
 * lower edge and the middle of the table as the point of reference.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens.Activities;
using Zarnock.Game.Services;
using Zarnock.Game.Ui;
using Zarnock.Game.Ui.Palette;
using Zarnock.Game.Ui.Widgets;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>The card table, in the place of the keys: the hand, and below it the deck between its two hints and the arrows.</summary>
static class SolitaireTableTemplate
{
    /// <summary>
    /// Slots and Layers count the places in the hand and the offset cards in each; DeckLayers
    /// counts the card backs drawn for the deck.
    /// </summary>
    const int Slots = 5, Layers = 4, DeckLayers = 5;
    /// <summary>
    /// The Y values run from the lower edge of the table to the middle of a piece.
    /// </summary>
    const float SlotPitch = 200, LayerStep = 11, HandY = 406, DeckY = 150, HintSize = 124;
    const float CardWidth = SolitaireCardTemplate.Width, CardHeight = SolitaireCardTemplate.Height;

    /// <param name="extras">What only some modes have.</param>
    public static SolitaireDeckController Create(BaseSolitaireHintsInitializer hints, params IEnumerable<Node> extras)
    {
        var deck = new SolitaireDeckController { m_stackTutorialPresenter = new() { m_handWidget = Template.Of<TutorialHandTemplate>().Create() } };
        var ground = new Shape { Color = Kit.KeyboardGround };
        // Built ahead of the tree, because the card hint needs the rect of the hand, and because
        // this is where the deck gets its hand view, which the tree uses again for the buffer
        // root.
        var hand = Hand(deck.m_handView = new());
        hints.m_solveLetterFromHandHint.m_fadeFieldSource = hand.Rect!;
        // The result may be dropped, as the deck is a component of this node and leads back to it.
        // The controllers sit on the outer node, while what is seen lies in MoveRoot, whose rect
        // serves both movement fields of the deck.
        _ = new Node("Table", rect: UiRect.Row(SolitaireDeckController.Height, anchor: 0))
        {
            deck,
            deck.m_stackTutorialPresenter,
            hints,
            new SolitaireTableKeys(deck, hints),
            new Node("MoveRoot", rect: deck.m_moveRoot = deck.m_completeLevelMovementRoot = UiRect.Fill())
            {
                (deck.m_canvasGroup = new CanvasGroup()),
                ground,
                WindowGround.Foot,
                new PaletteBinder<ColorData>("accent_color", accent => ground.Color = Color.Lerp(Kit.CardColor, accent.Color, 0.24f)),
                Arrow("chevron-left", -448, deck.m_previewButton = new PreviousCellButtonController()),
                Arrow("chevron-right", 448, deck.m_nextButton = new NextCellButtonController()),
                CardHint(hints.m_solveLetterFromHandHint, hints.m_solveLetterFromHandHintView = new()),
                Deck(deck.m_stackView = new(), deck.m_deckView = new()),
                hand,
                UndoHint(hints.m_deckUndoHint, hints.m_deckUndoHintView = new()),
                extras,
                (deck.m_handView.m_bufferRoot = new("Leaving", rect: UiRect.Box(0, 0))),
                deck.m_stackTutorialPresenter.m_handWidget.Node,
            },
        };
        return deck;
    }

    /// <summary>On the upper edge of the table.</summary>
    public static Node Streak(SolitaireStreakController streak)
    {
        // The first tier covers streaks 1 to 3 and has three words, so each is said once on the
        // way to 4, where the second begins. The view takes the last tier that fits, so a new one
        // must keep the rising order.
        var view = streak.m_view = new()
        {
            m_viewSettings = new(
                new(1, Kit.Teal, "solitaire.neat", "solitaire.good", "solitaire.well_played"),
                new(4, Kit.GoldInk, "solitaire.lovely", "solitaire.sharp", "solitaire.masterly")),
        };
        // Holds only what bounces with the number; it starts as a 0 in the idle colour, like a
        // badge without a streak.
        view.m_animRoot = new("Badge", rect: UiRect.Fill())
        {
            (view.m_counterBgSource = new Shape { Color = view.m_idleColor, Corners = Corners.Round, RaycastTarget = false }),
            Kit.Icon("bolt", UiRect.Box(36, 36, 20, anchor: Anchor.Left), Color.White),
            Kit.Text("0", 36, out view.m_counterSource, FontWeight.ExtraBold, Color.White, UiRect.Fill(left: 52, right: 16)),
        };
        // A sibling of the badge, not its child, so the bounce of the badge does not scale the
        // word as well. The view moves and scales it through the node of the canvas group added
        // below, which also keeps it unseen and out of the way of touches.
        var compliment = Kit.Pill(UiRect.Box(320, 76), Kit.ButtonText("", out view.m_infoPopupTextSource, Kit.Teal, 38));
        compliment.Add(view.m_infoPopupCanvasGroup = new CanvasGroup { Alpha = 0, BlocksRaycasts = false });
        return new("Streak", rect: UiRect.Box(128, 56, 0, 6, Anchor.Top, Anchor.Center)) { streak, view, view.m_animRoot, compliment };
    }

    /// <summary>
    /// Places a piece by its middle: x counts from the centre line of the parent, y upwards from
    /// its lower edge. The hints, for instance, stand at -252 and 252 on either side of the deck at
    /// 0.
    /// </summary>
    static UiRect At(float x, float y, float width, float height) => UiRect.Box(width, height, x, y, Anchor.Bottom, Anchor.Center);

    /// <summary>
    /// A button without a look of its own for being pressed and without navigation settings; what
    /// is seen comes from the nodes around it.
    /// </summary>
    static Button Pressable() => new() { Transition = ControlTransition.None, Navigation = default };

    static Node Hand(SolitaireCardsHandView hand)
    {
        // Must be filled before the node below, which takes its children from this list. Five
        // slots of 200 and a margin of 20 make the hand 1020 wide.
        hand.m_slots = [.. Enumerable.Range(0, Slots).Select(Slot)];
        return new("Hand", rect: At(0, HandY, Slots * SlotPitch + 20, CardHeight + 80))
        {
            hand,
            (hand.m_canvasGroup = new CanvasGroup()),
            hand.m_slots.Select(slot => slot.Node),
        };
    }

    /// <summary>
    /// Slots are spread evenly about the middle: with five of them, index 0 lies at (0 - 2) * 200 =
    /// -400, index 2 at 0 and index 4 at 400. Dividing by 2f keeps the row centred for an even
    /// number, too.
    /// </summary>
    static SolitaireSlotView Slot(int index)
    {
        // The four layers lie at 0, -11, -22 and -33, so each is a little lower than the one
        // before. Their order is the layer index that GetContentRoot expects.
        var slot = new SolitaireSlotView
        {
            m_contentRoots = [.. Enumerable.Range(0, Layers).Select(layer => new Node("Layer", rect: UiRect.Box(0, 0, 0, -layer * LayerStep)))],
        };
        new Node("Slot", rect: UiRect.Box(SlotPitch, CardHeight + 60, (index - (Slots - 1) / 2f) * SlotPitch))
        {
            slot,
            new TouchArea(),
            Pressable(),
            Kit.Box(UiRect.Box(CardWidth, CardHeight), Kit.Ink.WithAlpha(0.06f), SolitaireCardTemplate.Corner),
            slot.m_contentRoots,
        }.With(out slot.m_buttonWidget);
        // Only possible here, since the widget is set by the call to With above.
        slot.m_buttonWidget.m_needVibration = false;
        return slot;
    }

    static Node Deck(SolitaireCardsStackView stack, SolitaireDeckView deck)
    {
        // The deck shows its cards smaller than the hand does, so its place is measured from the
        // scaled size.
        var size = new Vector2(CardWidth, CardHeight) * SolitaireCardView.DeckScale;
        // Made into a list at once: the stack and the container below must share the same rects,
        // whereas a lazy query would make new ones for each reading.
        stack.m_fakeCards = [.. Enumerable.Range(0, DeckLayers).Select(_ => UiRect.Box(size.X, size.Y))];
        stack.m_fakeCardsContainer = new("Backs", rect: UiRect.Fill()) { stack.m_fakeCards.Select(SolitaireCardTemplate.Back) };
        var place = SolitaireCardTemplate.Outline(UiRect.Box(size.X + 104, size.Y + 24), Kit.Ink.WithAlpha(0.18f), 34);
        deck.m_resetDeckIconRoot = Kit.Icon("restart", UiRect.Box(76, 76), Kit.Ink.WithAlpha(0.6f));
        // Sits on the container of the backs, so the restart icon shows exactly when the backs are
        // switched off. The icon is a sibling of that container, not its child, or it would vanish
        // together with it.
        stack.m_fakeCardsContainer.Add(new SwitchedAgainst(deck.m_resetDeckIconRoot));
        return new Node("Deck", rect: At(0, DeckY, size.X + 104, size.Y + 24))
        {
            stack,
            deck,
            (stack.m_canvasGroup = new CanvasGroup()),
            new TouchArea(),
            Pressable(),
            place,
            deck.m_resetDeckIconRoot,
            stack.m_fakeCardsContainer,
            (deck.m_adIconRoot = Counter(Video())),
            (stack.m_cardsContainer = new("Cards", rect: UiRect.Box(0, 0))),
        }.With(out stack.m_buttonWidget);
    }

    static Node CardHint(Component controller, SolitaireSelectCardFromHandHintView view)
    {
        // Must run first: it sets the hint button to which the cross below passes its clicks.
        var hint = Hint("card-hint", "solitaire.lay_one", 252, controller, view, out _);
        var waiting = Kit.Box(UiRect.Fill(), Kit.CardColor, Corners.Round, Kit.Icon("cross", UiRect.Box(56, 56)));
        // Starts hidden; the activity added at the end has this cover as its target.
        waiting.ActiveSelf = false;
        // A button of its own: the second half of a double click must not put the hint back.
        var back = Pressable();
        // The cross does the same as a click on the hint itself, so taking back the choice has no
        // path of its own.
        back.Clicked += view.m_useHintButton.m_targetButton.Click;
        waiting.Add(new TouchArea());
        waiting.Add(back);
        waiting.Add(new BackKey(back));
        hint.Add(waiting);
        hint.Add(view.m_hintActivity = new SceneObjectActivity { m_targetSource = waiting });
        return hint;
    }

    /// <summary>
    /// The bubble is a child of the hint, so its place undoes that of the hint: x is -252 + 252 =
    /// 0, the middle of the table, and y is DeckY + Height - DeckY + 56, which puts its lower edge
    /// 56 above the table. Whoever moves the hint must change the 252 here, too.
    /// </summary>
    static Node UndoHint(Component controller, SolitaireDeckUndoHintView view)
    {
        var hint = Hint("undo", "solitaire.take_back", -252, controller, view, out var icon);
        icon.Add(view.m_iconFade = new() { m_targetImage = icon.GetComponent<Graphic>()!, m_fadeInParameters = Kit.Fade(1), m_fadeOutParameters = Kit.Fade(0.3f) });
        // Above the table: it must not hide the cards.
        var bubble = Kit.Box(UiRect.Box(640, 130, 252, SolitaireDeckController.Height - DeckY + 56, pivot: Anchor.Bottom), Kit.Ink, 32,
            Kit.Text("solitaire.undo_info", 34, FontWeight.SemiBold, Color.White, UiRect.Fill(24, 8, 24, 8)));
        bubble.ActiveSelf = false;
        hint.Add(bubble);
        hint.Add(view.m_infoPopup = new() { m_animatedRoot = bubble, m_autoInitializationEnabled = true });
        return hint;
    }

    /// <summary>
    /// The common body of both hints. The icon's name also names the node, and picture hands the
    /// icon back so that a caller can add to it.
    /// </summary>
    static Node Hint(string icon, string name, float x, Component controller, BaseSolitaireHintView view, out Node picture)
    {
        // Kept in a variable because it is both a child of the counter and the target of the
        // rewarded ad activity. It fills the counter and comes after the number there.
        var video = Video();
        view.m_counterSource = Counter(Kit.Text("", 32, out view.m_hintsCountSource, FontWeight.Bold, Color.White).OneLine(), video);
        // Holds the round face, the icon and the counter; the label and the sparks stay outside,
        // so they keep still when this node is animated.
        view.m_animRoot = new("Look", rect: UiRect.Fill())
        {
            new Shape { Color = Kit.CardColor, Corners = Corners.Round, EdgeColor = Kit.Ink.WithAlpha(0.16f), EdgeHeight = 8, RaycastTarget = false },
            (picture = Kit.Icon(icon, UiRect.Box(68, 68))),
            view.m_counterSource,
        };
        return new Node(icon, rect: At(x, DeckY, HintSize, HintSize))
        {
            controller,
            view,
            (view.m_targetCanvasGroup = new CanvasGroup()),
            (view.m_rewardedAdActivity = new SceneObjectActivity { m_targetSource = video }),
            new TouchArea(),
            Pressable(),
            view.m_animRoot,
            Kit.Text(name, 28, FontWeight.SemiBold, Kit.Ink.WithAlpha(0.75f), UiRect.Box(220, 40, 0, -HintSize / 2 - 32)).OneLine(),
            RewardTemplates.Sparks(out view.m_addHintParticles, reach: 0.4f),
        }.Lit(Corners.Round).With(out view.m_useHintButton);
    }

    /// <summary>
    /// A small disc whose middle lies 14 inwards from the upper right corner of its parent, both
    /// ways.
    /// </summary>
    static Node Counter(params IEnumerable<Node> content) => Kit.Box(UiRect.Box(54, 54, -14, -14, Anchor.TopRight, Anchor.Center), Kit.Gold, Corners.Round, content);

    static Node Video() => Kit.Box(UiRect.Fill(), Kit.Gold, Corners.Round, NoticeSign.Create(UiRect.Box(28, 28, 2)));

    static Node Arrow(string icon, float x, StepButtonController arrow)
    {
        // Made ahead of the node, since the arrow controller needs the graphic of the icon as
        // well.
        var picture = Kit.Icon(icon, UiRect.Box(44, 44));
        arrow.m_iconImage = picture.GetComponent<Graphic>()!;
        return new(icon, rect: At(x, DeckY, 128, 136))
        {
            arrow,
            (arrow.m_canvasGroup = new CanvasGroup()),
            (arrow.m_button = Pressable()),
            new Shape { Color = Kit.Ink.WithAlpha(0.08f), Corners = 20 },
            picture,
        };
    }

    /// <summary>Hides another node for as long as its own is shown.</summary>
    sealed class SwitchedAgainst(Node other) : Component
    {
        /// <summary>
        /// Runs with the node it sits on, so nobody has to switch the other by hand.
        /// </summary>
        protected override void OnEnabled() => other.ActiveSelf = false;

        protected override void OnDisabled() => other.ActiveSelf = true;
    }
}
