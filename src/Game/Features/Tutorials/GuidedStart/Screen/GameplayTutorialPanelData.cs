using Zarnock.Game.Levels;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>A level of the guided start, and what its screen shows and teaches.</summary>
/// <param name="message">The term of what the Librarian says to it.</param>
public sealed class GameplayTutorialPanelData(EndlessLevelData levelData, string message) : UIPanelData
{
    public EndlessLevelData LevelData => levelData;
    public string Message => message;

    /// <summary>Otherwise it comes when the first cell is selected.</summary>
    public bool ShowKeyboardAtStart { get; init; }
    public bool ShowArrowsAtKeyboard { get; init; }

    /// <summary>Leaves only the keys that are needed.</summary>
    public bool DisableKeyboardButtons { get; init; }
    public bool EnableAutoselectCell { get; init; }

    /// <summary>A hand on the first empty cell.</summary>
    public bool ShowFieldTutorial { get; init; }

    /// <summary>A hand on that cell's key.</summary>
    public bool ShowKeyboardTutorial { get; init; }

    /// <summary>A hand on the right key whenever the player hesitates.</summary>
    public bool ShowKeyboardLoopTutorial { get; init; }
    public bool ShowMistakesCounter { get; init; }

    /// <summary>It comes after the counter.</summary>
    public bool ShowInfoButton { get; init; }
    public bool CompleteLevelByButton { get; init; }

    /// <summary>A term.</summary>
    public string CompleteLevelButtonText { get; init; } = "";
    public bool PlayFxOnCompleteLevel { get; init; }

    /// <summary>It is not reported as a level.</summary>
    public bool IsSpecialLevel { get; init; }
}
