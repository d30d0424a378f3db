namespace Zarnock.Game.Events.Solitaire;

public enum SolitaireFillHandReason
{
    FillOnLevelStart = 0,
    FillAfterReset = 1,

    /// <summary>The hand was empty.</summary>
    AutoFill = 2,

    /// <summary>The player asked for cards, although there were some in the hand.</summary>
    DeckClick = 3,
}
