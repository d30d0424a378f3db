using Zarnock.Engine.Scenes;
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Has the player lay one card, in the first level that has any.</summary>
public sealed class SolitaireLessonPanel : LevelLessonPanel
{
    protected override void OnTutorialEnded()
    {
        Scene.FindFirst<SolitaireDeckController>()?.SetInteractableKeysSymbol(true);
        base.OnTutorialEnded();
    }
}

public sealed class SolitaireLevelCondition : TutorialCondition
{
    public override bool IsConditionHandled => LevelDataProvider.CurrentData?.HasTag(SolitaireConstants.CardsTag) == true;
}

sealed class SolitaireLessonTemplate() : LevelLessonTemplate<SolitaireLessonPanel>(SolitaireConstants.TutorialDetails)
{
    protected override IEnumerable<TutorialStage> Lesson()
    {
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
