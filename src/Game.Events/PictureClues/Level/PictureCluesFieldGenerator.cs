/*
 * Compares each word on the board with the picture words of the level, ignoring case, and marks
 * the matches before the base works out the field's size.
 */
using Zarnock.Game.Board;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Events.PictureClues;

/// <summary>Puts the picture on the words that it stands for.</summary>
public sealed class PictureCluesFieldGenerator : DefaultFieldGenerator
{
    protected override Task UpdateFieldSize()
    {
        var pictureWords = PictureCluesWordDataProvider.GetPictureWords(LevelData);
        foreach (var word in FieldController.GetWordsControllers())
        {
            // Cuts punctuation off the end only: "dog!" is compared as "dog", but an apostrophe
            // inside a word stays.
            var letters = word.Cells.Take(word.Cells.FindLastIndex(static cell => !cell.Data.IsPunctuation) + 1).Select(static cell => cell.Data.SymbolData.ResultValue);
            if (pictureWords.Contains(string.Concat(letters), StringComparer.InvariantCultureIgnoreCase)) word.MarkPictureState();
        }
        return base.UpdateFieldSize();
    }
}
