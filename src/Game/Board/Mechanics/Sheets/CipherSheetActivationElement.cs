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

    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger is not (ELevelPreviewTrigger.EnterLevel or ELevelPreviewTrigger.ChangeFieldSize) && data.LevelData.HasTag(CipherSheetController.Tag);

    public override async Task ShowElement(GamePanelActivationData data)
    {
        if (!storageModel.Data.TutorialCompleted) await ShowTutorial();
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
