/*
 * Puts the announcer panel into the activation of the game panel as a step that is awaited.
 * CanShow admits it only in this mode and until IsTutorialCompleted is set, which the panel does
 * when it is closed. ShowElement returns a task that ends with that closing.
 */
using Zarnock.Game.Flow;
using Zarnock.Game.Meta;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Holds the first level with a picture back until the player has been told how it goes.</summary>
public sealed class PictureCluesActivationElement(
    IGamePanelActivationElementsContainer container, LevelModeProvider levelModeProvider, PictureCluesStorageModel storageModel, UIManager uiManager)
    : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 13;

    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger != ELevelPreviewTrigger.ChangeFieldSize && !storageModel.Data.IsTutorialCompleted && levelModeProvider.GetCurrentLevelMode() == ELevelMode.PictureClues;

    public override Task ShowElement(GamePanelActivationData data)
    {
        var closed = new TaskCompletionSource();
        uiManager.ShowPanel<PictureCluesAnnouncerPanel>(new PictureCluesAnnouncerPanelData(() => closed.TrySetResult())).Completed += (_, isShown) =>
        {
            // A panel that was not shown can never be closed, and the task would wait forever.
            // TrySetResult makes a second call harmless.
            if (!isShown) closed.TrySetResult();
        };
        return closed.Task;
    }
}
