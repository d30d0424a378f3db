/*
 * Opens a level on a fixed saying and plays a few moves on it, so that the screen shows a board
 * half solved. The moves go through the field's own selection and letter entry, and start only
 * once Open has finished.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play;
using Zarnock.Player;

namespace Zarnock.Gallery;

/// <summary>A saying in the middle of being found: letters solved here and everywhere, one cell selected, one letter wrong.</summary>
sealed class BoardPage : LevelScreen
{
    protected override void OnStart() => Play().Forget();

    async Task Play()
    {
        await Open(Level("I wind the harbour clock each evening, and each morning the sea has set it to its own time.", given: "ea"));
        Type(2, "w");
        foreach (var cell in Field.GetCellControllers().FindAll(cell => cell.Data.SymbolData.ResultValue == "t")) Type(cell.Data.Index, "t");
        // Selected after the letters above, because each Type selects a cell of its own; the
        // highlighting below depends on this selection.
        Field.SelectCell(Field.GetCellControllers()[16], withFireEvent: true, focusOnCell: true);
        foreach (var cell in Field.GetCellControllers())
            if (cell != Field.PrimarySelectedCell && cell.Data.SymbolData.ResultValue == Field.PrimarySelectedCell?.Data.SymbolData.ResultValue) cell.SetHighlighting(true);
        await Wait.Seconds(0.9);
        Type(26, "k");
    }

    void Type(int cell, string letter)
    {
        // The letter goes to whichever cell is selected, so selecting must come first.
        Field.SelectCell(Field.GetCellControllers()[cell], withFireEvent: true, focusOnCell: true);
        Field.TryToSetValueToSelectedCell(letter, LetterSource.Player, selectNextCell: false);
    }
}

sealed class BoardTemplate : LevelScreenTemplate<BoardPage>;
