using Zarnock.Game.Levels;
using Zarnock.Game.Play;

namespace Zarnock.Game.Board;

/// <summary>Builds the board of one level or stage. Each board has a generator of its own.</summary>
public interface IFieldGenerator
{
    /// <param name="isCompleteStage">The board follows that of a stage which was just won.</param>
    Task Generate(BaseLevelData levelData, BaseFieldController fieldController, bool isCompleteStage);
    void DeInitialize();
}
