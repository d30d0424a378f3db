/*
 * Takes words from the mode's own pool and leaves everything else to the default factory's pools.
 */
using Zarnock.Engine.UI;
using Zarnock.Game.Board;

namespace Zarnock.Game.Events.PictureClues;

public sealed class PictureCluesWordsPool : FieldPool<PictureCluesWordController>
{
    protected override CanvasGroup GroupOf(PictureCluesWordController item) => item.CanvasGroup;
}

/// <summary>Only the words are of the mode's own make.</summary>
public sealed class PictureCluesGameplayFactory(PictureCluesWordsPool pictureWords, WordsPool words, CellsPool cells, RowsPool rows, BlockersPool blockers, BombsPool bombs)
    : DefaultGameplayFactory(words, cells, rows, blockers, bombs)
{
    public override WordController SpawnWord() => pictureWords.Spawn();

    /// <summary>
    /// Spawning and despawning must use the same pool; a word of another type fails at the cast.
    /// </summary>
    public override void DespawnWord(WordController word) => pictureWords.Despawn((PictureCluesWordController)word);
}
