/*
 * Opens each closed cell that holds the configured letter, after a flight to that letter's key.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Keyboard;

namespace Zarnock.Game.Rewards;

/// <summary>Opens one letter wherever it stands, from its key.</summary>
public sealed class RevealCharactersBoosterActivationPanel : OpenCellsBoosterActivationPanel
{
    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<BaseFieldController>() is not { } field || Config is not OpenCharactersLevelBoosterConfig letter) return false;
        var cells = GetClosedCells(field).FindAll(cell => letter.IsItsLetter(cell.Data.SymbolData.ResultValue));
        if (cells.Count == 0) return true;
        // Only the first cell is brought into view; others may stay out of sight, and open without
        // a spark.
        if (!cells[0].IsCellVisibleOnField()) await WaitForFocus(field, cells[0]);
        await Reveal();
        // Without a keyboard or such a key the flight is skipped, and the letters still open.
        if (Scene.FindFirst<BaseKeyboardController>()?.GetKeyboardButton(letter.GetResolveValue()) is { } key) await FlyTo(key.Node.Middle());
        await OpenCells(field, cells, Origin, interval: 0.1f, LetterSource.Hint);
        return true;
    }
}
