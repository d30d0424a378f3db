using Zarnock.Game.App;
using Zarnock.Game.Play;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Sees to it that a level which is taken up again has a card for each of its empty cells.</summary>
public static class SolitaireSaveCorrection
{
    /// <param name="answers">The letter of each cell of the board.</param>
    public static void CorrectSave(SaveLevelData currentSave, IEnumerable<string> answers)
    {
        var hidden = currentSave.OriginalText.Zip(answers).Where(cell => !cell.First.IsCompleted && cell.Second != "").CountBy(cell => cell.Second).ToList();
        if (!currentSave.LevelStarted || hidden.Count == 0) return;
        var storage = currentSave.SolitaireDeckStorage;
        // Without a deck, a saved hand is not laid out: its cards must not count.
        if (storage.CardsStack is null) (storage.CardsStack, storage.CardsInHand) = ([], null);
        List<List<SolitaireCardModel>> piles = [storage.CardsStack, .. storage.CardsInHand ?? []];
        foreach (var pile in piles) pile.RemoveAll(card => !hidden.Exists(letter => letter.Key == card.Symbol));
        foreach (var (symbol, cells) in hidden)
        {
            var cards = piles.Sum(pile => pile.Count(card => card.Symbol == symbol));
            if (cards == cells) continue;
            ProjectDebug.SendCrashlytics($"Solitaire bug detected. The field has {cells} decrypted symbols, but only {cards} symbols with symbol {symbol} in deck");
            for (; cards < cells; cards++) storage.CardsStack.Add(new() { Symbol = symbol });
        }
    }
}
