/*
 * Announces, at the start of a level, that the level sets its own number of mistakes. CanShow asks
 * for the start trigger, a level with such a number, and a player who has not seen the panel,
 * unless the config repeats it. ShowElement then animates the counter and opens the panel.
 */
using Zarnock.Game.Flow;
using Zarnock.Game.Play.Counters;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Play;

/// <summary>Tells players that a level counts mistakes its own way.</summary>
public sealed class MasterMindGamePanelActivationElement(
    IGamePanelActivationElementsContainer container, FieldCounterRemoteConfig config, FieldCounterStorageModel storageModel, MasterMindProvider provider,
    UIManager uiManager) : GamePanelActivationElement(container)
{
    public override int ActivationOrder => 14;

    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger == ELevelPreviewTrigger.StartLevel
        && (!storageModel.Data.MasterMindPreviewShown || config.MasterMindRemoteData.AlwaysShowAnnouncer)
        && provider.TryGetMasterMindMechanic(data.LevelData.GetCurrentLevelVariant(), out _);

    public override Task ShowElement(GamePanelActivationData data)
    {
        data.CounterController.CurrentFieldCounter?.ShowMasterMindAnimation();
        var shown = ShowPreviewPanel<MasterMindPreviewPanel>(uiManager, data);
        // Saved without awaiting the panel, so leaving while it is open still counts as shown.
        storageModel.Data.MasterMindPreviewShown = true;
        storageModel.Save();
        return shown;
    }
}
