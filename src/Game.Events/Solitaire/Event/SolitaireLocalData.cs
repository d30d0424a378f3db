using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

public sealed class SolitaireLocalData
{
    public int HandCapacity { get; set; } = SolitaireDeckStorageData.UsualHand;

    /// <summary>How many backs the deck shows, by the percentage of its cards that is left.</summary>
    public List<ValueDistributionData> CardsDistribution { get; set; } = [];

    public SolitaireAnimationsParameters AnimationsParameters { get; set; } = new();

    /// <summary>Null for the usual panel, empty for none.</summary>
    public string? InfoPanelGuid { get; set; }
}

public sealed class SolitaireAnimationsParameters
{
    public float StartDealingCardsDelaySeconds { get; set; } = 0.5f;
}
