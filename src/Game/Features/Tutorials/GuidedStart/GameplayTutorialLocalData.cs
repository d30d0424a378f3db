namespace Zarnock.Game.Features.Tutorials;

/// <summary>All times are in seconds.</summary>
public sealed class GameplayTutorialLocalData
{
    /// <summary>The levels that teach: those between the welcome and the farewell.</summary>
    public int TutorialLevelsCount = 3;

    /// <summary>Before a board begins to appear, level by level; the second list is for one that comes again in another language.</summary>
    public List<float> ShowFieldDelay = [], RestartShowFieldDelay = [];
    public float ShowCellInterval;

    /// <summary>How long a solved saying stays.</summary>
    public float CompleteLevelDelay;

    /// <summary>Before the player is asked to choose a cell.</summary>
    public float ShowFieldTutorialDelay = 0.55f;

    // Before the hand comes to a cell, to a key, and to each of the buttons.
    public float FieldTutorialHandShowDelay;
    public float ShowKeyboardTutorialDelay = 1.5f;
    public float ShowCompleteLevelButtonTutorialDelay = 1;
    public float ShowReviveHandTutorialDelay = 3;
    public float ShowPlayButtonHandTutorialDelay = 2;

    /// <summary>How long the player may think about a cell before the hand shows its key.</summary>
    public float ShowKeyboardTutorialHandLoopInterval = 5;
}
