/*
 * Gives letter boosters their two shared steps: finding the closed, unlocked cells, and opening a
 * chosen set of them. OpenCells starts a flight for each visible cell, writes the value as each
 * one lands, waits for all and then gives the player their place back.
 */
using System.Numerics;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>Throws a spark at each of some cells, which opens it as a hint would.</summary>
public abstract class OpenCellsBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    protected static List<CellController> GetClosedCells(BaseFieldController field) => field.GetCellControllers().FindAll(cell => !cell.IsCompleted() && !cell.HasLockerOnCell());

    /// <summary>Ends when all are open. The player goes on where they were about to type.</summary>
    protected async Task OpenCells(BaseFieldController field, IEnumerable<CellController> cells, Vector3 start, float interval, LetterSource source)
    {
        // Open moves the selection, so the player's index must be taken first; 0 is used when
        // nothing is selected.
        var selected = field.PrimarySelectedCell?.Data.Index ?? 0;
        var flights = new List<Task>();
        foreach (var cell in cells)
        {
            if (!cell.IsCellVisibleOnField())
            {
                Open(cell);
                // Skips the pause too, so hidden cells add no time.
                continue;
            }
            flights.Add(Play(BoosterFlights.Arc(m_linesContainer, start, cell.SymbolTransform.Node, Resources.Load<Sprite>("star-full"), Kit.Gold).Append(() => Open(cell))));
            await Pause(interval);
        }
        await Task.WhenAll(flights);
        field.SelectNextEmptyCellSinceIndex(selected, inclusive: true);

        void Open(CellController cell)
        {
            // Asked on landing, since the cell may have been completed during the flight.
            if (cell.IsCompleted()) return;
            cell.SetResolveType(source == LetterSource.Firework ? CellAnimationType.ResolveBoosterBlue : CellAnimationType.ResolveBoosterViolet, ignoreIndexAnimation: false,
                playVfx: true);
            // The next call writes to whichever cell is selected, so this must come first.
            field.SelectCell(cell, withFireEvent: false, focusOnCell: false);
            field.TryToSetValueToSelectedCell(cell.Data.SymbolData.ResultValue, source, selectNextCell: false);
        }
    }
}
