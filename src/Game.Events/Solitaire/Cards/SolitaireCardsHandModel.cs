using R3;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Solitaire;

/// <param name="ByHint">Cards went back to the deck. A hand that is emptied so is not filled again by itself.</param>
public readonly record struct HandChangeData(bool ByHint);

/// <summary>The cards that were dealt: a pile on each slot, of which the top card can be played.</summary>
public sealed class SolitaireCardsHandModel(int slotsCount)
{
    readonly List<SolitaireCardController>[] m_cards = [.. Enumerable.Range(0, slotsCount).Select(_ => new List<SolitaireCardController>())];
    int m_maxCardOrder;

    public ReactiveCommand<HandChangeData> EventHandChanged { get; } = new();

    public int SlotsCount => m_cards.Length;

    /// <summary>Each pile from its bottom card up.</summary>
    public IReadOnlyList<IReadOnlyList<SolitaireCardController>> Cards => m_cards;

    /// <summary>The top card of each slot that has one, from the left.</summary>
    public IEnumerable<SolitaireCardController> TopCards => m_cards.Where(pile => pile.Count > 0).Select(pile => pile[^1]);

    /// <summary>How many deals the player has asked for since the last card was played, and has not taken back.</summary>
    public int FreshCounter { get; set; }

    /// <summary>How many cards the latest deal had.</summary>
    public int FillCardsCount { get; set; }

    /// <summary>The latest deal was asked for and lies untouched: it can be taken back.</summary>
    public bool IsCardsInHandFresh { get; set; }

    public int GetCardsCount() => m_cards.Sum(pile => pile.Count);

    public bool IsHandEmpty() => GetCardsCount() == 0;

    public SolitaireCardController? PeekCardFromHand(int slotIndex) => m_cards.ElementAtOrDefault(slotIndex)?.LastOrDefault();

    /// <summary>The first slot that shows a letter; −1 when none does.</summary>
    public int FindSlot(string symbol) => Array.FindIndex(m_cards, pile => pile.LastOrDefault()?.Symbol == symbol);

    /// <summary>Lays a card where it was when the level was left.</summary>
    public void RestoreCard(SolitaireCardController card, int slotIndex)
    {
        m_cards[slotIndex].Add(card);
        m_maxCardOrder = Math.Max(m_maxCardOrder, card.Model.AddedOrder + 1);
    }

    /// <summary>Deals round the slots, from the left.</summary>
    public void AddCardsToHand(IReadOnlyList<SolitaireCardController> cards, bool byAutoFill)
    {
        foreach (var (i, card) in cards.Index())
        {
            card.Model.AddedOrder = m_maxCardOrder++;
            m_cards[i % SlotsCount].Add(card);
        }
        if (!byAutoFill) FreshCounter++;
        (FillCardsCount, IsCardsInHandFresh) = (cards.Count, !byAutoFill);
        EventHandChanged.Execute(new(ByHint: false));
    }

    public SolitaireCardController? PopCardFromHand(int slotIndex) => PeekCardFromHand(slotIndex) is { } card ? Play(card, slotIndex) : null;

    /// <summary>Looks at all top cards before any that lies deeper.</summary>
    public SolitaireCardController? FindAndRemoveCardInHandBySymbol(string symbol, out int slotIndex)
    {
        for (var depth = 1; depth <= m_cards.Max(pile => pile.Count); depth++)
            for (slotIndex = 0; slotIndex < SlotsCount; slotIndex++)
                if (m_cards[slotIndex] is var pile && pile.Count >= depth && pile[^depth].Symbol == symbol) return Play(pile[^depth], slotIndex);
        slotIndex = -1;
        return null;
    }

    /// <summary>Gives back the cards that came last, the latest first.</summary>
    public List<SolitaireCardController> PopCardsByOrdering(int cardsCount)
    {
        List<SolitaireCardController> taken = [.. m_cards.SelectMany(Enumerable.Reverse).OrderByDescending(card => card.Model.AddedOrder).Take(cardsCount)];
        foreach (var pile in m_cards) pile.RemoveAll(taken.Contains);
        FreshCounter = Math.Max(FreshCounter - 1, 0);
        IsCardsInHandFresh = FreshCounter > 0;
        EventHandChanged.Execute(new(ByHint: true));
        return taken;
    }

    public void ResetCardsOrdering() => m_maxCardOrder = 0;

    SolitaireCardController Play(SolitaireCardController card, int slotIndex)
    {
        m_cards[slotIndex].Remove(card);
        (FreshCounter, IsCardsInHandFresh) = (0, false);
        EventHandChanged.Execute(new(ByHint: false));
        return card;
    }
}
