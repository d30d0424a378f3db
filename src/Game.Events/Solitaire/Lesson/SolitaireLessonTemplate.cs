/*
 * Lays out the card lesson as an ordered list of stages: the cards are frozen while a cell is
 * chosen, released for the card to be played, then the lights go out and the deck pointer is
 * armed.
 */
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.Solitaire;

sealed class SolitaireLessonTemplate() : LevelLessonTemplate<SolitaireLessonPanel>(SolitaireConstants.TutorialDetails)
{
    protected override IEnumerable<TutorialStage> Lesson()
    {
        // Both select stages are made first, since each fade stage needs a reference to hand over
        // the target it finds.
        var cell = new SolitaireTutorialSelectCellStage { m_popupMessage = "solitaire.lesson_cell" };
        var card = new SolitaireTutorialSelectCardStage { m_popupMessage = "solitaire.lesson_card" };
        return
        [
            new SolitaireTutorialFreezeDeckStage { m_isFreeze = true },
            .. Step(60, "select_cell", new SolitaireTutorialFadeCellStage { m_selectCellStage = cell }, cell),
            new SolitaireTutorialFreezeDeckStage(),
            .. Step(70, "select_card", new SolitaireTutorialFadeCardStage { m_selectCardStage = card }, card),
            new SolitaireTutorialFadeCardStage { m_isShow = false },
            new SolitaireTutorialFadeCellStage { m_isShow = false },
            new SolitaireTutorialDeckClickStage(),
        ];
    }
}
