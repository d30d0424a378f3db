using Zarnock.Engine.Input;
using Zarnock.Game.Board;
using Zarnock.Game.Events.Solitaire;

namespace Zarnock.Player;

// A player at the card table.
public sealed partial class PlayedGame
{
    /// <summary>Null in a level that has keys.</summary>
    public static SolitaireDeckController? Deck => FindOnBoard<SolitaireDeckController>() is { IsInitialized: true } deck ? deck : null;

    /// <summary>The piles of the hand from the bottom up, and after a slash the deck from the top down.</summary>
    public static string CardsText => $"{string.Join(' ', Hand.Cards.Select(Letters))}/{Letters(Deck!.StackController.Model.CardsStack)}";

    static SolitaireCardsHandModel Hand => Deck!.HandController.Model;

    static bool CanLayCard => Deck is { } deck && !Hand.IsHandEmpty() && IsOpen(deck.m_handView.Slots[0]);

    /// <summary>Lays the first card of the hand for which a cell is free. A curtain may be opening; where it stays, the next deal is asked for.</summary>
    public void LayCard()
    {
        WaitForHand();
        string? letter;
        for (var frame = 1; (letter = Hand.TopCards.Select(static card => card.Symbol).FirstOrDefault(IsWanted)) is null; frame++)
        {
            if (frame > 20 * FramesPerSecond) throw new TimeoutException($"Waited in vain for a cell for {CardsText}.");
            if (frame % (2 * FramesPerSecond) == 0) Draw();
            else Step();
        }
        Choose(cell => cell.Data.SymbolData.ResultValue == letter);
        Play(letter);

        bool IsWanted(string card) => Field.GetCellControllers().Exists(cell => cell.IsSelectable() && cell.Data.SymbolData.ResultValue == card);
    }

    public void LayWrongCard()
    {
        var letter = WaitForHand().Symbol;
        Choose(cell => cell.Data.SymbolData.ResultValue != letter);
        Play(letter);
    }

    /// <summary>Taps the deck, and waits until the cards lie.</summary>
    public void Draw()
    {
        WaitForHand();
        if (UsesKeys) Press(Key.Digit0);
        else Tap(Deck!.m_stackView.Node);
        WaitForHand();
    }

    /// <returns>Its first card.</returns>
    public SolitaireCardController WaitForHand()
    {
        WaitPastPopups(() => CanLayCard && !IsInLesson, () => "for cards");
        return Hand.TopCards.First();
    }

    static string Letters(IEnumerable<SolitaireCardController> cards) => string.Concat(cards.Select(card => card.Symbol));

    void Choose(Predicate<CellController> isWanted)
    {
        var cell = Field.GetCellControllers().Find(cell => cell.IsSelectable() && isWanted(cell)) ?? throw new InvalidOperationException($"No cell is free for {CardsText}.");
        for (var step = 0; UsesKeys && Field.PrimarySelectedCell != cell && step < BoardText.Length; step++) Press(Key.RightArrow);
        if (UsesKeys) return;
        Field.FocusOnCell(cell);
        Tap(cell.Node);
    }

    void Play(string letter)
    {
        if (UsesKeys) Press(Enum.Parse<Key>(letter, ignoreCase: true));
        else Tap(Deck!.m_handView.Slots[Hand.FindSlot(letter)].Node);
    }
}
