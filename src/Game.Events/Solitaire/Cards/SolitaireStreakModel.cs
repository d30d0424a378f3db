namespace Zarnock.Game.Events.Solitaire;

/// <summary>How many hands in a row the player has emptied without asking for cards.</summary>
public sealed class SolitaireStreakModel(int streakCounter, int streakTempValue)
{
    public int StreakCounter { get; private set; } = streakCounter;

    /// <summary>What it was before it broke, for as long as that can be taken back.</summary>
    public int StreakTempValue { get; set; } = streakTempValue;

    public void IncreaseStreak() => StreakCounter++;

    public void ResetStreak() => (StreakTempValue, StreakCounter) = (StreakCounter, 0);

    public void ResetStreakToTempValue() => (StreakCounter, StreakTempValue) = (StreakTempValue, 0);
}
