/*
 * Picks the controller for the player's position in the guided start and describes, as flags for
 * the panel, what each level shows and teaches. The base class calls
 * CreateGameplayTutorialPanelData from StartLevel once the level variant is stored, which
 * CreateLevelData needs. The classes keep no state: they differ in the step given to the base, the
 * term of the first sentence and the flags.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Features.Tutorials;

public sealed class GameplayTutorialFactory(Container container, GameplayTutorialProvider provider)
{
    /// <summary>
    /// Positions 0 to 3 have a level each; any other, be it 4 or 7, gets the farewell, so the
    /// switch can't fail.
    /// </summary>
    public IGameplayTutorialLevel CreateLevelController() => provider.Position switch
    {
        0 => container.Create<SpecialGameplayTutorialLevel>(),
        1 => container.Create<FirstGameplayTutorialLevel>(),
        2 => container.Create<SecondGameplayTutorialLevel>(),
        3 => container.Create<ThirdGameplayTutorialLevel>(),
        _ => container.Create<FinishGameplayTutorialLevel>(),
    };
}

/// <summary>The welcome: what the game is about.</summary>
public sealed class SpecialGameplayTutorialLevel() : BaseGameplayTutorialLevel(GameplayTutorialStep.Objective)
{
    /// <summary>
    /// IsSpecialLevel lets the base class leave without its delay, and keeps the panel from sending
    /// the start of a level to the analytics.
    /// </summary>
    protected override GameplayTutorialPanelData CreateGameplayTutorialPanelData() => new(CreateLevelData(), "guide.welcome")
    {
        CompleteLevelByButton = true, CompleteLevelButtonText = "guide.begin", IsSpecialLevel = true,
    };
}

/// <summary>A cell, then a key. Only one letter is missing, so nothing can go wrong.</summary>
public sealed class FirstGameplayTutorialLevel() : BaseGameplayTutorialLevel(GameplayTutorialStep.ChooseCell)
{
    /// <summary>
    /// The panel itself reports ChooseCell when the first cell is selected; if this were true, the
    /// win would report it again.
    /// </summary>
    protected override bool CompletesStep => false;

    /// <summary>
    /// Without ShowKeyboardAtStart, the keyboard waits until a cell is selected. Both keyboard
    /// lessons are on: the reminders start only after the first key, and only if the field isn't
    /// complete by then.
    /// </summary>
    protected override GameplayTutorialPanelData CreateGameplayTutorialPanelData() => new(CreateLevelData(), "guide.numbers")
    {
        ShowFieldTutorial = true, ShowKeyboardTutorial = true, ShowKeyboardLoopTutorial = true, DisableKeyboardButtons = true, PlayFxOnCompleteLevel = true,
    };
}

/// <summary>Several letters, each of which stands elsewhere on the board.</summary>
public sealed class SecondGameplayTutorialLevel() : BaseGameplayTutorialLevel(GameplayTutorialStep.GreenLetter)
{
    /// <summary>
    /// ShowKeyboardTutorial is off, so the reminders start as soon as the keyboard is shown.
    /// </summary>
    protected override GameplayTutorialPanelData CreateGameplayTutorialPanelData() => new(CreateLevelData(), "guide.green_keys")
    {
        ShowKeyboardAtStart = true, EnableAutoselectCell = true, ShowKeyboardLoopTutorial = true, DisableKeyboardButtons = true, PlayFxOnCompleteLevel = true,
    };
}

/// <summary>All keys, letters that only their words tell, and mistakes that count.</summary>
public sealed class ThirdGameplayTutorialLevel() : BaseGameplayTutorialLevel(GameplayTutorialStep.MistakeCounter)
{
    protected override GameplayTutorialPanelData CreateGameplayTutorialPanelData() => new(CreateLevelData(), "guide.mistakes")
    {
        ShowKeyboardAtStart = true, ShowMistakesCounter = true, EnableAutoselectCell = true, PlayFxOnCompleteLevel = true,
    };
}

/// <summary>The farewell, and where the rules are found again.</summary>
public sealed class FinishGameplayTutorialLevel() : BaseGameplayTutorialLevel(GameplayTutorialStep.Congratulations)
{
    /// <summary>
    /// ShowInfoButton needs ShowMistakesCounter, because the panel starts the info widget only once
    /// the counter has been shown.
    /// </summary>
    protected override GameplayTutorialPanelData CreateGameplayTutorialPanelData() => new(CreateLevelData(), "guide.farewell")
    {
        CompleteLevelByButton = true, CompleteLevelButtonText = "guide.into_town", ShowMistakesCounter = true, ShowInfoButton = true, IsSpecialLevel = true,
    };
}
