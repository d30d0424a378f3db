using Zarnock.Game.Flow;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>What the first levels of the campaign leave out until the player knows the game.</summary>
public sealed class EndlessTutorialProvider(
    EndlessStorageModel endlessStorageModel,
    HintConfig hintConfig,
    GameplayTutorialConfig gameplayTutorialConfig,
    TutorialStorageModel tutorialStorageModel,
    TutorialRemoteConfig tutorialRemoteConfig)
{
    /// <summary>The lesson of the first level.</summary>
    public const string TutorialFisrtLevelId = "tutorial_1_s";

    const int TutorialLevelsCount = 3;

    /// <summary>As the player counts.</summary>
    int Number => endlessStorageModel.CurrentLevelNumber;

    public bool NeedToStartTutorial => Number == 1;

    public bool IsTutorial() => Number <= TutorialLevelsCount;

    public bool CanSaveLevel() => tutorialRemoteConfig.SaveProgressOnTutorials || !IsTutorial();

    /// <summary>In the first level the lesson brings the keyboard, unless the player has had it before.</summary>
    public bool CanShowKeyboardAtStart() =>
        Number > 1 || tutorialRemoteConfig.SaveProgressOnTutorials && tutorialStorageModel.IsTutorialCompleted(TutorialFisrtLevelId);

    public bool SelectCellAtStart() => CanShowKeyboardAtStart();

    public bool SkipUiElements() => false;

    public bool HasFieldCounter() => Number > 1;

    /// <summary>The third level shows which cells belong together, if the guided start has not done so.</summary>
    public bool NeedShowTutorialHighlight() => !gameplayTutorialConfig.RemoteData.IsEnabled && Number == TutorialLevelsCount;

    public bool CanShowInAppShowButton() => Number > TutorialLevelsCount;

    public bool CanShowHintButton() => Number >= hintConfig.AvailableLevel;
}
