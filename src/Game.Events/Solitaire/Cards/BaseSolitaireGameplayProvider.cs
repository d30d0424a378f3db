/*
 * Answers the deck's questions from the level on the board and from the player's save. A saved
 * stack decides both deck and hand; without one, the deck is read from the level's tag and the
 * hand starts empty. The two sealed classes differ only in where they look up whether a reset
 * costs an ad.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>A level tells its deck, from the top card down, in a tag: <c>&lt;cards set=teht&gt;&lt;/cards&gt;</c>.</summary>
public abstract class BaseSolitaireGameplayProvider : ISolitaireGameplayProvider
{
    [Inject] readonly BaseFieldController m_fieldController = null!;

    /// <summary>The board knows its letters in lower case.</summary>
    string Deck => m_fieldController.LevelData?.GetTagParameters(SolitaireConstants.CardsTag)?.Values.FirstOrDefault()?.ToLowerInvariant() ?? "";

    public abstract bool IsResetDeckForAd();

    public int GetCardsCountMax() => Deck.Length;

    /// <summary>
    /// Only a null stack falls back to the tag: a saved stack with no cards stays empty. The tag
    /// "teht" gives t, e, h, t.
    /// </summary>
    public IEnumerable<string> GetDeckInitialCardsValues(SaveLevelData currentSave) =>
        currentSave.SolitaireDeckStorage.CardsStack?.Select(card => card.Symbol) ?? Deck.Select(char.ToString);

    /// <summary>
    /// Piles count only together with a saved stack; otherwise their cards would lie in the hand
    /// beside a full new deck.
    /// </summary>
    public List<List<SolitaireCardModel>> GetHandInitialCardsValues(SaveLevelData currentSave) =>
        currentSave.SolitaireDeckStorage is { CardsStack: not null, CardsInHand: { } piles } ? piles : [];

    public IEnumerable<string> GetCharactersWithKnownCipher() =>
        from cell in m_fieldController.GetCellControllers()
        where !cell.IsLongWordCell
        group cell by cell.Data.SymbolData.ResultValue into cells
        where cells.Any(cell => cell.IsCompleted()) && cells.Any(cell => !cell.IsCompleted() && !cell.HasLockerOnCell())
        select cells.Key;

    /// <summary>
    /// The set is built once for all the cards. A letter on top of two piles comes twice.
    /// </summary>
    public string[] GetCiphersForShakeAnimation(SolitaireCardsHandModel handModel) =>
        [.. handModel.TopCards.Select(card => card.Symbol).Where(GetCharactersWithKnownCipher().ToHashSet().Contains)];
}

public sealed class SolitaireEventGameplayProvider(SolitaireSettingsProvider settingsProvider) : BaseSolitaireGameplayProvider
{
    public override bool IsResetDeckForAd() => settingsProvider.GetSolitaireCustomData().ResetDeckForAd;
}

public sealed class SolitaireEndlessGameplayProvider(SolitaireDataProvider dataProvider) : BaseSolitaireGameplayProvider
{
    public override bool IsResetDeckForAd() => dataProvider.IsEndlessResetDeckForAd;
}
