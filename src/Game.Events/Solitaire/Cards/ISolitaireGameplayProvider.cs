using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>What the deck wants to know of the level that is played.</summary>
public interface ISolitaireGameplayProvider
{
    /// <summary>An empty deck gets the cards of the hand back only for a video.</summary>
    bool IsResetDeckForAd();

    /// <summary>0 for a level without cards.</summary>
    int GetCardsCountMax();

    /// <summary>The top card first.</summary>
    IEnumerable<string> GetDeckInitialCardsValues(SaveLevelData currentSave);

    List<List<SolitaireCardModel>> GetHandInitialCardsValues(SaveLevelData currentSave);

    /// <summary>The letters that stand on the board with their number, and are wanted in a free cell too.</summary>
    IEnumerable<string> GetCharactersWithKnownCipher();

    /// <summary>Those of them that the hand shows.</summary>
    string[] GetCiphersForShakeAnimation(SolitaireCardsHandModel handModel);
}
