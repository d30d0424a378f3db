using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>The rules of one kind of curtain. The same object serves board after board.</summary>
public interface IWordCurtainGenerator
{
    /// <param name="parameters">The level's list of curtains.</param>
    Task GenerateMechanics(string parameters, BaseFieldController fieldController, List<WordCurtainSaveData>? saveDataList);

    /// <summary>Opens what a move has earned.</summary>
    void MechanicProcess(EndMoveData endMoveData);

    void DeInitialize();
}
