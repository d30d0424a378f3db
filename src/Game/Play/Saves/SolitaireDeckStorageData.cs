using MemoryPack;

namespace Zarnock.Game.Play;

/// <summary>The deck, the hand and the streak of a solitaire level, as they are saved.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SolitaireDeckStorageData
{
    /// <summary>How many cards are dealt at once. The decks of the levels are stacked for it.</summary>
    public const int UsualHand = 5;

    /// <summary>The top card first; null until a deck was saved for the level.</summary>
    [MemoryPackOrder(0)] public List<SolitaireCardModel>? CardsStack { get; set; }

    /// <summary>One list for each place of the hand, its top card last.</summary>
    [MemoryPackOrder(1)] public List<List<SolitaireCardModel>>? CardsInHand { get; set; }
    [MemoryPackOrder(2)] public bool IsCardsInHandFresh { get; set; }
    [MemoryPackOrder(3)] public int StreakCounter { get; set; }
    [MemoryPackOrder(4)] public int StreakTempValue { get; set; }
    [MemoryPackOrder(5)] public int FreshCounter { get; set; }
    [MemoryPackOrder(6)] public int FillCardsCount { get; set; }

    /// <summary>Letters found since the hand was last filled.</summary>
    [MemoryPackOrder(7)] public int CompleteCharactersBeforeHandFillCounter { get; set; }
}

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class SolitaireCardModel
{
    [MemoryPackOrder(0)] public string Symbol { get; set; } = "";

    /// <summary>Cards that came into the hand later have a higher number.</summary>
    [MemoryPackOrder(1)] public int AddedOrder { get; set; }
}
