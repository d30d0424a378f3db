/*
 * Ties fog to the shared preview flow: the storage keeps what has been shown, and the activation
 * element decides by the board and the config whether the fog panel is due. Both the controller
 * and the element work on the same storage model type.
 */
using MemoryPack;
using Zarnock.Engine.Composition;
using Zarnock.Game.Play;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Board;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CellFogStorage : IMechanicPreviewStorage
{
    /// <summary>
    /// The order numbers are the saved layout; giving a number to another member would make old
    /// saves read wrongly.
    /// </summary>
    [MemoryPackOrder(0)] public bool IsAnnouncerShowed { get; set; }
    [MemoryPackOrder(1)] public List<string> ShowedLevelsList { get; set; } = [];
}

[StoredAs("Zarnock.Board.CellFogStorageModel")]
public sealed class CellFogStorageModel : MechanicPreviewStorageModel<CellFogStorage>;

public sealed class CellFogController(SignalBus signalBus, CellFogStorageModel storageModel) : MechanicPreviewController(signalBus, storageModel);

/// <summary>Presents fog before the player meets it for the first time.</summary>
public sealed class CellFogPreviewActivationElement(
    IGamePanelActivationElementsContainer container, UIManager uiManager, CellFogStorageModel storageModel, CellFogRemoteConfig config)
    : MechanicPreviewActivationElement(container, storageModel)
{
    public override int ActivationOrder => 13;

    protected override bool IsForEveryLevel => config.RemoteData.ShowPreviewEveryLevel;

    /// <summary>
    /// Looks for widgets and not for tags, so a level whose tag covered no cell gets no preview.
    /// The answer is meaningful only once the generator has spawned its fog.
    /// </summary>
    protected override bool IsOnBoard(BaseFieldController field) => field.GetCellControllers().Exists(static cell => cell.FogWidget is not null);

    public override Task ShowElement(GamePanelActivationData data) => ShowPreviewPanel<CellFogPreviewPanel>(uiManager, data);
}
