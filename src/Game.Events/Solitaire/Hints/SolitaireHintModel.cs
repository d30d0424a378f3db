using R3;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Saved as numbers.</summary>
public enum SolitaireHintType
{
    /// <summary>Sends a card of the hand to its cell.</summary>
    PickFromHand = 0,

    /// <summary>Takes back a deal.</summary>
    DeckUndo = 1,
}

/// <summary>Keeps the hints of one mode from level to level.</summary>
public interface ISolitaireHintsModel
{
    int GetHintsCount(SolitaireHintType hintType);

    void SaveHintsModel(SolitaireHintModel hintModel);
}

/// <summary>How many hints of a kind the player has.</summary>
public sealed class SolitaireHintModel(SolitaireHintType hintType, int hintsCount)
{
    public ReactiveCommand<int> EventHintsCountChanged { get; } = new();

    public SolitaireHintType HintType => hintType;
    public int HintsCount { get; private set; } = Math.Max(hintsCount, 0);

    public void SetHintsCount(int value) => EventHintsCountChanged.Execute(HintsCount = Math.Max(value, 0));

    public void IncreaseHintsCount(int delta) => SetHintsCount(HintsCount + delta);
}
