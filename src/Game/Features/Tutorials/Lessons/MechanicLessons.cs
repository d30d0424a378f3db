/*
 * Lists the stages of the lessons about what can lie on a board, one panel and one template for
 * each. LevelLessons binds the panels to their starting conditions, while starting, leaving early
 * and restoring the board are inherited from LevelLessonPanel. LevelLessonTemplate hides the
 * settings and stops scrolling before the stages given here, and appends the completing stage
 * after them.
 */
using Zarnock.Game.Board;

namespace Zarnock.Game.Features.Tutorials;

public sealed class LockLessonPanel : LevelLessonPanel;

/// <summary>
/// The string is the details argument of the base template, not the tutorial id, which is given in
/// LevelLessons.Bind.
/// </summary>
sealed class LockLessonTemplate() : LevelLessonTemplate<LockLessonPanel>("Lock")
{
    /// <summary>
    /// The dialog and the saving stage each carry a flag for the once lock. The two must agree, or
    /// the lesson would show one kind of lock and save the other.
    /// </summary>
    protected override IEnumerable<TutorialStage> Lesson() =>
    [
        .. Step(1, "lock", Saying("lesson.lock", new ShowBlockerStartDialogState { isOnceLocker = true })),
        new SaveBlockersCompletedState { isOnceTutorial = true },
    ];
}

public sealed class DoubleLockLessonPanel : LevelLessonPanel;

sealed class DoubleLockLessonTemplate() : LevelLessonTemplate<DoubleLockLessonPanel>("DoubleLock")
{
    /// <summary>
    /// Both flags keep their default here, which is what sets this lesson apart from the one for
    /// the single lock.
    /// </summary>
    protected override IEnumerable<TutorialStage> Lesson() =>
    [
        .. Step(1, "double_lock", Saying("lesson.double_lock", new ShowBlockerStartDialogState())),
        new SaveBlockersCompletedState(),
    ];
}

public sealed class PlateLessonPanel : LevelLessonPanel;

sealed class PlateLessonTemplate() : LevelLessonTemplate<PlateLessonPanel>("WordBlocker")
{
    /// <summary>
    /// The check for a plate stands ahead of the numbered steps, since both of them light parts of
    /// one: first the plate, then its counter.
    /// </summary>
    protected override IEnumerable<TutorialStage> Lesson() =>
    [
        new CheckWordBlockerExistTutorialStage(),
        .. Step(1, "plate", Lighting<FadeWordBlockerTutorialStage>(Say("lesson.plate"))),
        .. Step(2, "counter", Lighting<FadeWordBlockerTimerTutorialStage>(Say("lesson.plate_counter"))),
    ];
}

public sealed class StickerLessonPanel : LevelLessonPanel;

sealed class StickerLessonTemplate() : LevelLessonTemplate<StickerLessonPanel>("Stickers")
{
    protected override IEnumerable<TutorialStage> Lesson() =>
    [
        new CheckStickersExistTutorialStage(),
        .. Step(1, "stickers", Lighting<FadeAllStickerCellStage>(Say("lesson.sticker"))),
    ];
}

public sealed class BlotLessonPanel : LevelLessonPanel;

sealed class BlotLessonTemplate() : LevelLessonTemplate<BlotLessonPanel>("DynamicCipherBlockers")
{
    /// <summary>
    /// One lighting spans all three steps, so the blots stay lit from the explanation to the choice
    /// of the key. Step 3 adds the lighting of the keyboard key inside it.
    /// </summary>
    protected override IEnumerable<TutorialStage> Lesson() => Lighting<FadeDynamicCipherBlockerCellStage>(
    [
        .. Step(1, "blots", Say("lesson.blot")),
        .. Step(2, "choose_cell", new SelectDynamicCipherBlockerCellState { m_popupMessage = ChooseCell }),
        .. Step(3, "choose_key",
            Lighting<FadeDynamicCipherBlockersKeyboardKeyStage>(new SelectDynamicCipherBlockerButtonKeyState { m_popupMessage = "lesson.blot_gone" })),
    ]);
}

public sealed class HiddenNumbersLessonPanel : LevelLessonPanel;

sealed class HiddenNumbersLessonTemplate() : LevelLessonTemplate<HiddenNumbersLessonPanel>("AutoHideIndex")
{
    protected override IEnumerable<TutorialStage> Lesson() => Step(1, "hidden_numbers", Lighting<FadeHiddenIndexCellsStage>(Say("lesson.hidden_numbers")));
}

public sealed class LongWordLessonPanel : LevelLessonPanel;

sealed class LongWordLessonTemplate() : LevelLessonTemplate<LongWordLessonPanel>("LongWord")
{
    protected override IEnumerable<TutorialStage> Lesson() => Step(1, "long_word", Lighting<FadeLongWordStage>(Say("lesson.long_word")));
}

public sealed class TokenLessonPanel : LevelLessonPanel;

sealed class TokenLessonTemplate() : LevelLessonTemplate<TokenLessonPanel>("EventCurrency")
{
    /// <summary>
    /// The stage with the event rules takes the place of Say and waits for the click itself.
    /// </summary>
    protected override IEnumerable<TutorialStage> Lesson() =>
    [
        new CheckEventCurrencyExistTutorialStage(),
        .. Step(1, "token", Lighting<FadeEventCurrencyCellStage>(new ShowEventRulesTutorialStage { m_waitForClick = true })),
    ];
}

public sealed class BombLessonPanel : LevelLessonPanel;

sealed class BombLessonTemplate() : LevelLessonTemplate<BombLessonPanel>("Bombs")
{
    /// <summary>
    /// Steps 1 to 3 share one lighting of the bomb cells. After the preview, step 4 lights just the
    /// bombs in the Circle state. That stage is listed directly instead of through Lighting, so the
    /// last stage, with m_isShow = false, has to put it out.
    /// </summary>
    protected override IEnumerable<TutorialStage> Lesson() =>
    [
        new CheckBombsExistTutorialStage(),
        new BombsRemoveDelayTutorialStage(),
        .. Lighting<FadeBombsCellStage>(
        [
            .. Step(1, "bomb", Say("lesson.bomb")),
            .. Step(2, "choose_cell", new SelectBombCellTutorialStage { m_popupMessage = ChooseCell }),
            .. Step(3, "choose_key", Lighting<FadeBombKeyboardTutorialStage>(new SelectBombKeyboardStage { m_popupMessage = "lesson.free_letter" })),
        ]),
        new WaitPreviewBombState(),
        new NullStage(),
        new FadeBombsCellStage { m_filter = [BombState.Circle] },
        .. Step<BombsTutorialAnalyticsState>(4, "next_bomb", new BombsShowDialogTutorialStage { m_message = "lesson.next_bomb", m_waitForClick = true }),
        new FadeBombsCellStage { m_isShow = false },
    ];

    /// <summary>
    /// Stages() in the base template appends this as the final stage, so bombs end with a
    /// completing stage of their own in place of the common one.
    /// </summary>
    protected override TutorialStage Completed() => new BombsTutorialCompletedStage();
}
