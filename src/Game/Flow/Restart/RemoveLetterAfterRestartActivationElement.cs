/*
 * Hides the letters of a stage that RemoveLetterAfterRestartCore marked after a loss. The removal
 * is played once for a stage; later losses hide its letters without it. Afterwards the mark is
 * cleared and saved, so the letters found next stay until another loss.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Flow;

/// <summary>Takes all letters off a board that was lost before: the first time one by one, from the left.</summary>
public sealed class RemoveLetterAfterRestartActivationElement(
    IGamePanelActivationElementsContainer container, RemoveLetterAfterRestartDataProvider provider, RemoveLetterAfterRestartStorageModel storageModel,
    IRaycastBlockerService raycastBlockerService, SignalBus signalBus) : GamePanelActivationElement(container)
{
    const float StartDelay = 0.25f, Interval = 0.1f;

    public override int ActivationOrder => 0;

    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger != ELevelPreviewTrigger.ChangeFieldSize && provider.IsNeedRemoveCharactersOnLevel(data.LevelData);

    public override async Task ShowElement(GamePanelActivationData data)
    {
        // Fetches the stored stage itself, which is changed below, and stops if the mark is gone.
        if (storageModel.Find(data.LevelData.GetLevelId(), RemoveLetterAfterRestartDataProvider.StageOf(data.LevelData)) is not { IsLetterNeedRemove: true } stage) return;
        // From now on a loss at this stage marks it again, even with fewer letters found than the
        // minimum.
        stage.IsFeatureActivated = true;
        if (!stage.IsRemoveAnimationPlayed) await PlayRemoval(data.FieldController);

        // Only now is no letter half gone, as which it would be saved.
        data.FieldController.EncryptCharacters();
        (stage.IsRemoveAnimationPlayed, stage.IsLetterNeedRemove) = (true, false);
        storageModel.Save();
        data.FieldController.SelectCellByIndex(0);
        signalBus.TryFire<LevelForceSaveSignal>();
    }

    async Task PlayRemoval(BaseFieldController field)
    {
        // ToLookup runs at once and keeps the order by X, so hiding letters below can't change the
        // groups.
        var isVisible = field.GetCellControllers().Where(static cell => cell.IsCompleted() && cell is { Data.IsPunctuation: false, IsLongWordCell: false })
            .OrderBy(static cell => cell.Node.Position.X).ToLookup(static cell => cell.IsCellFullyVisibleOnCell());
        // Cells not fully in view lose their letters without an animation, so nobody waits for
        // what can't be seen.
        foreach (var cell in isVisible[false]) cell.EncryptLetter();
        if (isVisible.Contains(true)) await raycastBlockerService.BlockDuring(RemoveOneByOne([.. isVisible[true]], field.DestroyToken));
    }

    static async Task RemoveOneByOne(List<CellController> cells, CancellationToken token)
    {
        // Counts down from all cells, not up as they start, so it reaches 0 only after the last
        // callback. With 5 cells the last animation starts after about 0.25 + 4 × 0.1 = 0.65
        // seconds.
        var playing = cells.Count;
        await Wait.Seconds(StartDelay, token);
        foreach (var cell in cells)
        {
            cell.PlayRemoveAnimation(() => playing--);
            await Wait.Seconds(Interval, token);
        }
        await Wait.Until(() => playing == 0, token);
    }
}
