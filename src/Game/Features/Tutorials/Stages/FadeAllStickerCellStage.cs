/*
 * Collects the stickered cells, scrolls to the first, and opens holes word by word, choosing
 * between one hole per word and one per cell.
 */
namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lights all stickers. A word that is covered with them has one hole.</summary>
public sealed class FadeAllStickerCellStage : FadeTutorialStage
{
    protected override string FadeId => "select_cell_stickers";

    protected override bool AddFades()
    {
        var cells = Cells.FindAll(StickerCells.HasSticker);
        if (cells.Count == 0) return false;
        FieldController!.FocusOnCell(cells[0]);
        foreach (var word in cells.GroupBy(static cell => cell.Word))
        {
            // Punctuation doesn't count against a word: four stickered letters and a comma give
            // one hole, as wide as the word and as high as a cell's bar. With one bare letter
            // among them, each stickered cell gets its own hole.
            if (word.Key.Cells.TrueForAll(static cell => StickerCells.HasSticker(cell) || cell.Data.IsPunctuation))
                AddFade(word.Key.RectTransform, isClipped: true, height: word.First().TutorialBarTransform.Height);
            else
                foreach (var cell in word) AddFade(cell.TutorialBarTransform, isClipped: true);
        }
        return true;
    }
}
