/*
 * Finds the first word with a WordBlocker, scrolls to that word and opens a hole over the plate.
 */
namespace Zarnock.Game.Features.Tutorials;

/// <summary>Lights the first plate, and scrolls to it.</summary>
public sealed class FadeWordBlockerTutorialStage : FadeTutorialStage
{
    protected override string FadeId => "select_word_blocker";

    protected override bool AddFades()
    {
        if (Words.Find(static word => word.WordBlocker is not null) is not { WordBlocker: { } plate } word) return false;
        // Scrolling needs a cell, so the word's first one stands for the plate.
        FieldController!.FocusOnCell(word.Cells[0]);
        AddFade(plate.Rect, isClipped: true);
        return true;
    }
}
