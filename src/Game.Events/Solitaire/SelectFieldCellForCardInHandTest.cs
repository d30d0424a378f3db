/*
 * Takes the first card on top of the hand, finds a free cell for its symbol and tries to select
 * it. An empty hand is first filled from the deck, and a step that fails ends the test through
 * Stop with its own message.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Sees whether a cell can be selected for the first card of the hand.</summary>
public sealed class SelectFieldCellForCardInHandTest : BaseCardsAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        if (Scene.FindFirst<BaseFieldController>() is not { } field) return Stop("Cant find game panel elements");
        if (Scene.FindFirst<SolitaireDeckController>() is not { IsInitialized: true } deck) return Stop("Cant find deck");
        var hand = deck.HandController.Model;
        // A successful fill is not taken as proof of a card, so the next line looks again.
        if (hand.IsHandEmpty() && !await TryFillHandFromStack(deck, token)) return Stop("(fail) Нет карт в руке и не получилось достать их из колоды");
        if (hand.TopCards.FirstOrDefault() is not { } card) return Stop("Hand is empty");
        if (FindFreeCell(field, card.Symbol) is not { } cell) return Stop($"Cant find encrypted cell with symbol {card.Symbol}");
        return await TrySelect(field, cell, token) || Stop("Cant select cell");
    }
}
