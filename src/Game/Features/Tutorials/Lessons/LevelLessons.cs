using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;
using Zarnock.Game.Play.Counters;

namespace Zarnock.Game.Features.Tutorials;

/// <summary>
/// Everything that can lie on a board is explained once, in the first level that has it, and so is what appears on the menu with time. Fog and
/// curtains present themselves.
/// </summary>
public static class LevelLessons
{
    public const string FirstLevel = EndlessTutorialProvider.TutorialFisrtLevelId, Mistakes = "tutorial_mistakes", SameNumbers = "tutorial_highlight";
    public const string Lock = "tutorial_lock", DoubleLock = "tutorial_double_lock", Plate = "tutorial_word_blocker", Stickers = "tutorial_stickers";
    public const string Blots = "tutorial_dynamic_cipher_blockers", HiddenNumbers = "tutorial_auto_hide_index", Tokens = "tutorial_event_currency";
    public const string Bombs = "tutorial_bombs", Hints = "tutorial_hints", LongWord = "tutorial_long_word";
    public const string DailyTasks = "tutorial_daily_tasks";

    /// <summary>Comes with the card table, which has levels in the campaign too.</summary>
    public const string Cards = "tutorial_solitaire";

    internal static void Bind(Container container)
    {
        // For a player who gets no guided start.
        container.BindTutorial<FirstLevelLessonPanel>(FirstLevel, new CustomTutorialNeedStartTracker(), new KeyboardWithheldCondition(), InCampaign());
        Once<MistakesLessonPanel>(Mistakes, new CustomLevelNumberCondition(2), InCampaign(), new TutorialFieldCounterCondition(EFieldCounterType.Mistakes));
        Once<SameNumbersLessonPanel>(SameNumbers, new CustomLevelNumberCondition(3), InCampaign());

        Once<LockLessonPanel>(Lock, new StartOnceBlockerLevelCondition(isOnceBlockerTutorial: true));
        Once<DoubleLockLessonPanel>(DoubleLock, new StartOnceBlockerLevelCondition(isOnceBlockerTutorial: false));
        Once<PlateLessonPanel>(Plate, new TutorialHasWordBlockerCondition());
        Once<StickerLessonPanel>(Stickers, new TutorialHasStickersCondition());
        Once<BlotLessonPanel>(Blots, new TutorialLevelHasDynamicCipherBlockersCondition());
        Once<HiddenNumbersLessonPanel>(HiddenNumbers, new TutorialHasAutoHideIndexCondition());
        // A board with cards has a lesson of its own.
        Once<LongWordLessonPanel>(LongWord, new TutorialHasLongWordCondition(),
            new TutorialExcludingLevelModeCondition(ELevelMode.SolitaireEvent, ELevelMode.SolitaireEndless));
        var bombs = Once<BombLessonPanel>(Bombs, new TutorialHasBombsCondition());
        Once<TokenLessonPanel>(Tokens, new TutorialEventCurrencyCondition(), new WithoutBombsTutorialOnLevel(bombs));

        // Last, because it ends in the choice of a cell.
        Once<HintLessonPanel>(Hints, new GameplayTutorialHintsCondition(), InCampaign());

        container.BindTutorial<DailyTasksLessonPanel>(DailyTasks, new AppStoreUpdateEndedTracker(),
            new TutorialNotCompletedCondition(DailyTasks), new DailyTaskEnabledCondition(), new DailyTasksAreNewCondition(), new PopupHasRoomCondition());

        TutorialHandler Once<T>(string id, params TutorialCondition[] conditions) where T : LevelLessonPanel =>
            container.BindTutorial<T>(id, new CustomTutorialNeedStartTracker(), [new TutorialNotCompletedCondition(id), .. conditions]);

        static TutorialCondition InCampaign() => new TutorialLevelModeCondition(ELevelMode.Endless);
    }
}
