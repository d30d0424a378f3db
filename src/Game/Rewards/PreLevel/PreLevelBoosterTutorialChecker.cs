/*
 * Compares what a level holds with the lessons the player has finished, and only reads in doing
 * so. The two lock lessons have flags in the game storage, the others ids among the completed
 * tutorials. PreLevelBoosterCore.CanShow makes no offer when the answer is true.
 */
using Zarnock.Game.Board;
using Zarnock.Game.Events;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Hints;

namespace Zarnock.Game.Rewards;

/// <summary>Tells whether a level is about to teach something for the first time. The player meets one new thing at a time.</summary>
public sealed class PreLevelBoosterTutorialChecker(
    TutorialStorageModel tutorials, GameStorageModel gameStorage, EventsModuleDataProvider events, GameplayTutorialConfig guidedStartConfig,
    GameplayTutorialDataModel guidedStart, HintStorageModel hints)
{
    /// <summary>
    /// One lesson is enough. Locks count by strength, 1 for the single and 2 for the double. Tokens
    /// need an endless mode and a running event, hints a guided start that is enabled and has shown
    /// its finish, and at least one hint in stock.
    /// </summary>
    public bool IsTutorialWillShow(BaseLevelData level, ELevelMode levelMode) =>
        !gameStorage.Data.IsOnceBlockerTutorialCompleted && level.HasLocks(BlockerStaticProvider.OnceLockerTag, strength => strength == 1)
        || !gameStorage.Data.IsTwiceBlockerTutorialCompleted && level.HasLocks(BlockerStaticProvider.DoubleLockerTag, strength => strength == 2)
        || IsNew(LevelLessons.Bombs) && level.HasTag(LevelTags.Bomb)
        || IsNew(LevelLessons.Cards) && level.HasTag(LevelTags.Cards)
        || IsNew(LevelLessons.Tokens) && levelMode is ELevelMode.Endless or ELevelMode.SolitaireEndless
            && (events.GetFirstCurrencyEvent() is not null || events.IsAnyEventActive(EEventCategory.ThematicForCurrency))
        || IsNew(LevelLessons.Hints) && guidedStartConfig.RemoteData.IsEnabled && hints.Data.HintCount > 0 && guidedStart.Data.IsTutorialFinishShown;

    bool IsNew(string tutorialId) => !tutorials.Data.CompletedTutorials.Contains(tutorialId);
}
