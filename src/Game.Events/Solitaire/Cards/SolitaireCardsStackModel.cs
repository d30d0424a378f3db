namespace Zarnock.Game.Events.Solitaire;

/// <summary>A step of a table: from so many percent on, this value holds.</summary>
public sealed record ValueDistributionData(float ProgressPercent = 0, int Value = 0);

/// <summary>The cards that are still to be dealt.</summary>
/// <param name="cardsCountMax">How many the level began with.</param>
public sealed class SolitaireCardsStackModel(int cardsCountMax, IReadOnlyList<ValueDistributionData> cardsDistribution)
{
    readonly List<SolitaireCardController> m_cards = [];

    /// <summary>The top card first.</summary>
    public IReadOnlyList<SolitaireCardController> CardsStack => m_cards;

    /// <summary>How thick the deck is drawn.</summary>
    public int GetVisibleCardsCount() => cardsDistribution.LastOrDefault(step => step.ProgressPercent <= 100f * m_cards.Count / cardsCountMax)?.Value ?? 0;

    /// <summary>On top.</summary>
    public void AddCardControllerToStack(SolitaireCardController card) => m_cards.Insert(0, card);

    /// <summary>So many from the top, or all that there are.</summary>
    public List<SolitaireCardController> PopCards(int count)
    {
        var cards = m_cards[..Math.Min(count, m_cards.Count)];
        m_cards.RemoveRange(0, cards.Count);
        return cards;
    }

    /// <summary>The uppermost with this letter; null when there is none.</summary>
    public SolitaireCardController? RemoveCardFromStack(string symbol)
    {
        var card = m_cards.Find(card => card.Symbol == symbol);
        if (card is not null) m_cards.Remove(card);
        return card;
    }
}
