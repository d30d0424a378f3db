using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Lays out the deck and the hand of a level.</summary>
public sealed class SolitaireFactory(SolitaireCardsViewPool cardsViewPool, SolitaireDataProvider dataProvider)
{
    /// <param name="initialValues">The top card first.</param>
    public SolitaireCardsStackController CreateStackController(IEnumerable<string> initialValues, SolitaireCardsStackView view, int maxCardsCount)
    {
        var model = new SolitaireCardsStackModel(maxCardsCount, dataProvider.GetCardsDistribution());
        foreach (var symbol in initialValues.Reverse()) model.AddCardControllerToStack(CreateCardController(symbol, order: 0, isFaceUp: false));
        return new(model, view);
    }

    /// <param name="initialValues">The piles as they were saved. Those of slots that a smaller hand no longer has go onto the others.</param>
    public SolitaireCardsHandController CreateCardsHandController(List<List<SolitaireCardModel>> initialValues, SolitaireCardsHandView view)
    {
        var model = new SolitaireCardsHandModel(Math.Clamp(dataProvider.GetHandCapacity(), 1, view.Slots.Count));
        foreach (var (slot, pile) in initialValues.Index())
            foreach (var card in pile)
                model.RestoreCard(CreateCardController(card.Symbol, card.AddedOrder, isFaceUp: true), slot % model.SlotsCount);
        return new(model, view);
    }

    SolitaireCardController CreateCardController(string symbol, int order, bool isFaceUp)
    {
        var view = cardsViewPool.Spawn();
        view.SetCardActiveSide(isFaceUp);
        return new(new() { Symbol = symbol, AddedOrder = order }, view);
    }
}
