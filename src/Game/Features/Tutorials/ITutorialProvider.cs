namespace Zarnock.Game.Features.Tutorials;

/// <summary>What the game leaves out, or does differently, while the player is still learning it.</summary>
public interface ITutorialProvider
{
    bool IsTutorial();

    /// <summary>The level that is played belongs to the tutorial.</summary>
    bool IsCurrentBundleTutorial();
    bool NeedToStartTutorial();
    bool IsTutorialCompleted();
    bool CanShowInAppShowButton();
    bool CanShowHintButton();

    /// <summary>A cell is selected when a level begins.</summary>
    bool SelectCellAtStart();
}
