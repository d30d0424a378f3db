namespace Zarnock.Game.Features.Tutorials;

abstract class LevelLessonTemplate<T>(string details) : TutorialPanelTemplate<T>(details, "Mechanic") where T : LevelLessonPanel, new()
{
    protected const string ChooseCell = "lesson.choose_cell", TypeLetter = "lesson.type_letter";

    protected abstract IEnumerable<TutorialStage> Lesson();

    /// <summary>The board stands still, so that nothing that is lit can be scrolled out of reach.</summary>
    protected sealed override IEnumerable<TutorialStage> Stages() =>
        [new HideSettingsTutorialStage(), new DisableFieldScrollTutorialStage(), .. Lesson(), Completed()];

    protected virtual TutorialStage Completed() => new TutorialCompletedStage();
}
