using Zarnock.Engine.Composition;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Leads the player from the menu to the first level with a picture.</summary>
public sealed class PicturesLessonPanel : MenuLessonPanel;

sealed class PicturesLessonTemplate() : MenuLessonTemplate<PicturesLessonPanel>(Id, "PictureClues")
{
    public const string Id = "tutorial_picture_clues";

    /// <summary>What the lesson points to.</summary>
    public const string Button = "pictures";

    protected override IEnumerable<TutorialStage> Stages() =>
        [.. Step(1, Button, "lesson.pictures"), new PictureCluesTutorialCompletedStage(), new TutorialCompletedStage()];
}

/// <summary>A level with pictures is ready, and the settings want the player led to it, not only shown it.</summary>
public sealed class PictureCluesShowCondition : TutorialCondition
{
    [Inject] readonly PictureCluesStorageModel m_storageModel = null!;
    [Inject] readonly PictureCluesDataProvider m_dataProvider = null!;
    [Inject] readonly PictureCluesBundleLoaderController m_bundleLoader = null!;

    public override bool IsConditionHandled => m_dataProvider.IsModuleEnabled && m_dataProvider.GetHandTutorialType() == EPictureCluesHandTutorialType.Forced
        && !m_storageModel.Data.IsHandTutorialCompleted && m_bundleLoader.IsBundleLoaded;
}

/// <summary>The player was shown the way to the levels with pictures.</summary>
public sealed class PictureCluesTutorialCompletedStage : InstantTutorialStage
{
    protected override void Apply()
    {
        var storageModel = Container.Resolve<PictureCluesStorageModel>();
        storageModel.Data.IsHandTutorialCompleted = true;
        storageModel.Save();
    }
}
