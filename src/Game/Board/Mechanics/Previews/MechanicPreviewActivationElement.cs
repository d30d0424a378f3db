/*
 * Decides whether a mechanic's preview may show: subclasses tell whether it is on the board, and
 * the storage whether it is due.
 */
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Board;

/// <summary>Presents a mechanic that lies on the board, when that is due.</summary>
public abstract class MechanicPreviewActivationElement(IGamePanelActivationElementsContainer container, IMechanicPreviewStorageModel storageModel)
    : GamePanelActivationElement(container)
{
    protected abstract bool IsForEveryLevel { get; }

    protected abstract bool IsOnBoard(BaseFieldController field);

    /// <summary>
    /// The storage is asked last, only for a mechanic that is on the board and not after a mere
    /// change of field size.
    /// </summary>
    public override bool CanShow(GamePanelActivationData data) =>
        data.ShowTrigger != ELevelPreviewTrigger.ChangeFieldSize && IsOnBoard(data.FieldController)
        && storageModel.IsDue(data.LevelData.GetLevelId(), IsForEveryLevel);
}
