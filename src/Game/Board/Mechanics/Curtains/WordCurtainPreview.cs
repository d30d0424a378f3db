/*
 * Remembers which curtain previews the player has seen and decides when to show one. The
 * activation element reads the kind of curtain from the words on the board, shows the matching
 * panel, and then records that kind in the storage.
 */
using MemoryPack;
using Zarnock.Engine.Composition;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Save;
using Zarnock.Game.Screens;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Board;

[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class WordCurtainStorage : IMechanicPreviewStorage
{
    /// <summary>
    /// The order numbers identify the members in saved data, so they must stay as they are, and a
    /// new member needs a number of its own.
    /// </summary>
    [MemoryPackOrder(0)] public bool IsAnnouncerShowed { get; set; }
    [MemoryPackOrder(1)] public List<string> ShowedLevelsList { get; set; } = [];

    /// <summary>Each kind opens in its own way, and is presented when the player first meets it.</summary>
    [MemoryPackOrder(2)] public List<EWordCurtainType> KnownTypes { get; set; } = [];
}

[StoredAs("Zarnock.Board.WordCurtainStorageModel")]
public sealed class WordCurtainStorageModel : MechanicPreviewStorageModel<WordCurtainStorage>;

public sealed class WordCurtainController(SignalBus signalBus, WordCurtainStorageModel storageModel) : MechanicPreviewController(signalBus, storageModel);

/// <summary>Presents the kind of curtain that hangs on the board.</summary>
public sealed class WordCurtainPreviewActivationElement(
    IGamePanelActivationElementsContainer container, UIManager uiManager, WordCurtainStorageModel storageModel, WordCurtainConfig config)
    : MechanicPreviewActivationElement(container, storageModel)
{
    public override int ActivationOrder => 14;

    protected override bool IsForEveryLevel => config.RemoteData.ShowPreviewEveryLevel;
    protected override bool IsOnBoard(BaseFieldController field) => FindType(field) is not null;

    /// <summary>
    /// A kind not yet known is shown even when the base check refuses, except when the trigger is a
    /// change of field size. A player who knows only Crystal thus still gets the panel on a first
    /// Index board.
    /// </summary>
    public override bool CanShow(GamePanelActivationData data) => base.CanShow(data)
        || data.ShowTrigger != ELevelPreviewTrigger.ChangeFieldSize && FindType(data.FieldController) is { } type && !storageModel.Data.KnownTypes.Contains(type);

    public override async Task ShowElement(GamePanelActivationData data)
    {
        if (FindType(data.FieldController) is not { } type) return;
        await (type == EWordCurtainType.Crystal
            ? ShowPreviewPanel<WordCrystalCurtainPreviewPanel>(uiManager, data)
            : ShowPreviewPanel<WordNumericCurtainPreviewPanel>(uiManager, data));
        // Recorded only after the panel call has finished, so a preview that fails midway does not
        // count as known. The check keeps repeated previews from adding the kind twice.
        if (!storageModel.Data.KnownTypes.Contains(type)) storageModel.Data.KnownTypes.Add(type);
        storageModel.Save();
    }

    /// <summary>
    /// The first word with a widget decides, whether it carries a key or a curtain, which suffices
    /// because a level has one kind. Null means that no word has a widget.
    /// </summary>
    static EWordCurtainType? FindType(BaseFieldController field) => field.GetWordsControllers().Find(static word => word.CurtainWidget is not null)?.CurtainWidget?.Type;
}
