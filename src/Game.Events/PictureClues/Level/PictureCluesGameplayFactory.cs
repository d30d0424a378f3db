using Zarnock.Engine.UI;
using Zarnock.Game.Board;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;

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

    public override void DespawnWord(WordController word) => pictureWords.Despawn((PictureCluesWordController)word);
}

/// <summary>Puts the picture on the words that it stands for.</summary>
public sealed class PictureCluesFieldGenerator : DefaultFieldGenerator
{
    protected override Task UpdateFieldSize()
    {
        var pictureWords = PictureCluesWordDataProvider.GetPictureWords(LevelData);
        foreach (var word in FieldController.GetWordsControllers())
        {
            var letters = word.Cells.Take(word.Cells.FindLastIndex(static cell => !cell.Data.IsPunctuation) + 1).Select(static cell => cell.Data.SymbolData.ResultValue);
            if (pictureWords.Contains(string.Concat(letters), StringComparer.InvariantCultureIgnoreCase)) word.MarkPictureState();
        }
        return base.UpdateFieldSize();
    }
}
