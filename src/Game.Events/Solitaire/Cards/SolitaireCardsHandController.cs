using System.Numerics;
using R3;
using Zarnock.Engine.Motion;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Keeps what is seen of the hand in step with its cards, and tells which letter the player has chosen.</summary>
public sealed class SolitaireCardsHandController : IDisposable
{
    readonly CompositeDisposable m_lifeTimeDisposables;
    SolitaireCardController? m_selectedCardController;
    int m_lastSelectedSlotIndex = -1;

    public SolitaireCardsHandController(SolitaireCardsHandModel model, SolitaireCardsHandView view)
    {
        (Model, View) = (model, view);
        m_lifeTimeDisposables =
        [
            view.EventSlotSelected.Subscribe(OnSlotSelected), view.EventSlotUnselected.Subscribe(_ => Unselect()),
            view.EventSlotClicked.Subscribe(OnSlotClicked), model.EventHandChanged.Subscribe(_ => UpdateSlots()),
        ];
        for (var slot = 0; slot < model.SlotsCount; slot++) RecalculateSlotPositions(slot);
        UpdateSlots();
    }

    public ReactiveCommand<string> EventLetterClicked { get; } = new();

    public SolitaireCardsHandModel Model { get; }
    public SolitaireCardsHandView View { get; }

    /// <summary>False while a hint waits for a card: then none is played.</summary>
    public bool IsInteractable { get; set; } = true;

    /// <param name="cards">At least one.</param>
    /// <param name="onFinish">Called when they have landed. A letter that was found meanwhile may have taken some of them away.</param>
    public void PutCardsInHand(IReadOnlyList<SolitaireCardController> cards, Vector3 startPosition, bool byAutoFill, Action onFinish)
    {
        Model.AddCardsToHand(cards, byAutoFill);
        foreach (var (i, card) in cards.Index())
        {
            RecalculateSlotPositions(i % Model.SlotsCount);
            card.SetVisible(true);
            card.View.PlayMoveFromDeckToHandAnimation(startPosition);
        }
        Tween.After(SolitaireCardView.DealTime, onFinish).SetId(this);
    }

    /// <summary>Takes away the card of a letter that was found: the one that the player chose, if it is such a card.</summary>
    public bool TryRemoveSelectedCardFromHand(string symbol)
    {
        var card = Model.PeekCardFromHand(m_lastSelectedSlotIndex)?.Symbol == symbol ? Take(m_lastSelectedSlotIndex) : Take(symbol);
        card?.PlayApplyCardAnimation();
        return card is not null;
    }

    public bool TryMoveCardToTarget(string symbol, Vector3 targetPosition, Action onFinish) => TryFly(Take(symbol), targetPosition, onFinish);

    public bool TryMoveCardToTarget(int slotIndex, Vector3 targetPosition, Action onFinish) => TryFly(Take(slotIndex), targetPosition, onFinish);

    /// <param name="onFinish">Called once, and at once when no top card has one of the letters.</param>
    public void PlayShakeAnimationForCardsWithKnownCipher(IReadOnlyCollection<string> ciphers, Action onFinish)
    {
        var cards = Model.TopCards.Where(card => ciphers.Contains(card.Symbol)).ToList();
        foreach (var card in cards) card.View.PlayShakeAnimation();
        if (cards.Count == 0) onFinish();
        else Tween.After(SolitaireCardView.ShakeTime, onFinish).SetId(this);
    }

    /// <summary>The next letter comes from no card.</summary>
    public void ForgetChosenSlot() => m_lastSelectedSlotIndex = -1;

    public void PlayMistakeSelectedCard() => Model.PeekCardFromHand(m_lastSelectedSlotIndex)?.View.PlayWrongLetterAnimation();

    public void Dispose()
    {
        Tweens.Kill(this);
        m_lifeTimeDisposables.Dispose();
        foreach (var card in Model.Cards.SelectMany(pile => pile)) card.Dispose();
    }

    SolitaireCardController? Take(int slotIndex) => Lift(Model.PopCardFromHand(slotIndex), slotIndex);

    SolitaireCardController? Take(string symbol) => Lift(Model.FindAndRemoveCardInHandBySymbol(symbol, out var slotIndex), slotIndex);

    /// <summary>What leaves the hand lies over all that stays, and over the next deal.</summary>
    SolitaireCardController? Lift(SolitaireCardController? card, int slotIndex)
    {
        if (card is null) return null;
        if (card == m_selectedCardController) m_selectedCardController = null;
        card.View.Node.SetParent(View.BufferRoot, keepWorldPlacement: true);
        RecalculateSlotPositions(slotIndex);
        return card;
    }

    static bool TryFly(SolitaireCardController? card, Vector3 target, Action onFinish)
    {
        card?.FlyTo(target, isFaceDown: false, onFinish);
        return card is not null;
    }

    void RecalculateSlotPositions(int slotIndex)
    {
        foreach (var (layer, card) in Model.Cards[slotIndex].Index())
        {
            card.SetViewParent(View.Slots[slotIndex].GetContentRoot(layer));
            card.View.Node.MoveLast();
        }
    }

    void UpdateSlots()
    {
        foreach (var (i, slot) in View.Slots.Index()) slot.SetInteractable(Model.PeekCardFromHand(i) is not null);
    }

    void OnSlotSelected(int slotIndex)
    {
        if (!IsInteractable || Model.PeekCardFromHand(slotIndex) is not { } card) return;
        Unselect();
        (m_selectedCardController = card).View.SetSelectedState(true);
    }

    void Unselect()
    {
        m_selectedCardController?.View.SetSelectedState(false);
        m_selectedCardController = null;
    }

    void OnSlotClicked(int slotIndex)
    {
        if (!IsInteractable || Model.PeekCardFromHand(slotIndex) is not { } card) return;
        m_lastSelectedSlotIndex = slotIndex;
        EventLetterClicked.Execute(card.Symbol);
    }
}
