/*
 * Ties the general course of a level to the picture mode by naming the mode and its field
 * generator, and carries the count of mistakes from stage to stage.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesGamePlayInitializer : BaseGameplayInitializer
{
    [Inject] readonly FieldGeneratorFactory m_fieldGeneratorFactory = null!;
    [Inject] readonly BaseSaveController m_saveController = null!;

    protected override ELevelMode LevelMode => ELevelMode.PictureClues;

    /// <summary>Mistakes add up over all stages.</summary>
    public override async Task CompleteStage(BaseLevelData levelData)
    {
        // Read before the base completes the stage and written back after it, so 3 mistakes are
        // still 3 in the save that follows.
        var mistakes = m_saveController.GetCurrentSave().AllMistakesCount;
        await base.CompleteStage(levelData);
        SaveLevelData.AllMistakesCount = mistakes;
        m_saveController.OverwriteSave(SaveLevelData);
    }

    protected override IFieldGenerator GetFieldGenerator() => m_fieldGeneratorFactory.Create<PictureCluesFieldGenerator>();
}
