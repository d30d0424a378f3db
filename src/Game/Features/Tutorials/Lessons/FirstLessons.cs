/*
 * Lists the stages of the lessons for the first three campaign levels. The panels add nothing to
 * LevelLessonPanel, and each template supplies just its Lesson(), which LevelLessonTemplate puts
 * between its preparing stages and the completing one.
 */
namespace Zarnock.Game.Features.Tutorials;

// The first three levels of the campaign.

public sealed class FirstLevelLessonPanel : LevelLessonPanel;

sealed class FirstLevelLessonTemplate() : LevelLessonTemplate<FirstLevelLessonPanel>("Level1")
{
    /// <summary>
    /// Steps 2 and 3 share one lighting of the uncompleted cells, and step 3 nests the lighting of
    /// the key inside it. The step is saved after the letter is chosen and before the closing
    /// words.
    /// </summary>
    protected override IEnumerable<TutorialStage> Lesson() =>
    [
        .. Step(1, "numbers", Say("lesson.numbers")),
        .. Lighting<FadeInCompletedCellTutorialStage>(
        [
            .. Step(2, "choose_cell", new SelectInCompletedCellTutorialStage { m_popupMessage = ChooseCell }),
            .. Step(3, "choose_key", Lighting<FadeSelectedKeyboardTutorialStage>(new SelectButtonKeyState { m_popupMessage = TypeLetter })),
        ]),
        new SaveStepTutorialStage { m_stepIndex = 1 },
        .. Step(4, "go_on", Say("lesson.first_done")),
        new ShowSelectorTutorialStage(),
    ];
}

public sealed class MistakesLessonPanel : LevelLessonPanel;

sealed class MistakesLessonTemplate() : LevelLessonTemplate<MistakesLessonPanel>("Level2")
{
    protected override IEnumerable<TutorialStage> Lesson() => Step(1, "mistakes", Lighting<SelectFieldCounterState>(Say("lesson.mistakes")));
}

public sealed class SameNumbersLessonPanel : LevelLessonPanel;

sealed class SameNumbersLessonTemplate() : LevelLessonTemplate<SameNumbersLessonPanel>("Level3")
{
    /// <summary>
    /// Highlighting is activated ahead of the stage that lights the cells, within the same step.
    /// </summary>
    protected override IEnumerable<TutorialStage> Lesson() =>
        Step(1, "same_numbers", [new ActiveHighlightingTutorialStage(), .. Lighting<SelectCellsTutorialStage>(Say("lesson.same_numbers"))]);
}
