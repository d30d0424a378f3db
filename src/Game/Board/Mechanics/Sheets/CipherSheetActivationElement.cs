using Zarnock.Engine.Composition;
using Zarnock.Game.Events;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Board;

/// <summary>The first sheet of a board was presented.</summary>
public sealed record CipherSheetPreviewShowSignal;

/// <summary>Presents the first sheet whenever a board begins with some, and before the very first one explains them.</summary>
public sealed class CipherSheetActivationElement(
    IGamePanelActivationElementsContainer container, UIManager uiManager, SignalBus signalBus, CipherSheetStorageModel storageModel)
    : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 20;

    /// <summary>Who left the level while they were explained comes back to a board that has its sheets already.</summary>
    public override bool CanShow(GamePanelActivationData data) => data.LevelData.HasTag(CipherSheetController.Tag)
        && data.ShowTrigger != ELevelPreviewTrigger.ChangeFieldSize && (data.ShowTrigger != ELevelPreviewTrigger.EnterLevel || !storageModel.Data.TutorialCompleted);

    public override async Task ShowElement(GamePanelActivationData data)
    {
        if (!storageModel.Data.TutorialCompleted) await ShowTutorial();
        if (data.ShowTrigger == ELevelPreviewTrigger.EnterLevel) return;
        await ShowPreviewPanel<CipherSheetPreviewPanel>(uiManager, data);
        signalBus.TryFire<CipherSheetPreviewShowSignal>();
    }

    Task ShowTutorial() => ShowPanel<CipherSheetTutorialPanel>(uiManager, end => new BaseEventTutorialPanelData
    {
        OnEventPanelHide = () =>
        {
            storageModel.Data.TutorialCompleted = true;
            storageModel.Save();
            end();
        },
    });
}
