/*
 * Opens letters on the board, or changes the kind of hint. Both letter panels pick closed cells,
 * bring one into view if need be, reveal the panel and pass the cells to OpenCells, which sends
 * sparks and writes each value as its spark lands. The hint panel shares none of this: it flies to
 * the hint button and then activates a hint type there.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Play;
using Zarnock.Game.Play.Hints;
using Zarnock.Game.Play.Keyboard;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>Throws a spark at each of some cells, which opens it as a hint would.</summary>
public abstract class OpenCellsBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    /// <summary>
    /// FindAll makes a new list, so a caller may shuffle it without disturbing the field's own.
    /// Locked cells are left out.
    /// </summary>
    protected static List<CellController> GetClosedCells(BaseFieldController field) => field.GetCellControllers().FindAll(cell => !cell.IsCompleted() && !cell.HasLockerOnCell());

    /// <summary>Ends when all are open. The player goes on where they were about to type.</summary>
    protected async Task OpenCells(BaseFieldController field, IEnumerable<CellController> cells, Vector3 start, float interval, LetterSource source)
    {
        // Kept before the first cell opens, because Open moves the selection. With nothing
        // selected the later search starts from index 0.
        var selected = field.PrimarySelectedCell?.Data.Index ?? 0;
        var flights = new List<Task>();
        foreach (var cell in cells)
        {
            // An unseen cell opens at once, with no spark and no pause. Seen ones start an
            // interval apart: three at 0.1 leave at 0, 0.1 and 0.2.
            if (!cell.IsCellVisibleOnField())
            {
                Open(cell);
                continue;
            }
            flights.Add(Play(BoosterFlights.Arc(m_linesContainer, start, cell.SymbolTransform.Node, Resources.Load<Sprite>("star-full"), Kit.Gold).Append(() => Open(cell))));
            await Pause(interval);
        }
        await Task.WhenAll(flights);
        // Inclusive, so the player's old cell is chosen again if it is still empty.
        field.SelectNextEmptyCellSinceIndex(selected, inclusive: true);

        void Open(CellController cell)
        {
            // The cell may have been completed while its spark was in the air.
            if (cell.IsCompleted()) return;
            cell.SetResolveType(source == LetterSource.Firework ? CellAnimationType.ResolveBoosterBlue : CellAnimationType.ResolveBoosterViolet, ignoreIndexAnimation: false, playVfx: true);
            // The value goes to the selected cell, so the selection must come first. It fires no
            // event and moves no focus, as the player did not make it.
            field.SelectCell(cell, withFireEvent: false, focusOnCell: false);
            field.TryToSetValueToSelectedCell(cell.Data.SymbolData.ResultValue, source, selectNextCell: false);
        }
    }
}

/// <summary>Opens one letter wherever it stands, from its key.</summary>
public sealed class RevealCharactersBoosterActivationPanel : OpenCellsBoosterActivationPanel
{
    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<BaseFieldController>() is not { } field || Config is not OpenCharactersLevelBoosterConfig letter) return false;
        var cells = GetClosedCells(field).FindAll(cell => letter.IsItsLetter(cell.Data.SymbolData.ResultValue));
        if (cells.Count == 0) return true;
        if (!cells[0].IsCellVisibleOnField()) await WaitForFocus(field, cells[0]);
        await Reveal();
        if (Scene.FindFirst<BaseKeyboardController>()?.GetKeyboardButton(letter.GetResolveValue()) is { } key) await FlyTo(key.Node.Middle());
        await OpenCells(field, cells, Origin, interval: 0.1f, LetterSource.Hint);
        return true;
    }
}

/// <summary>Opens some cells by lot.</summary>
public sealed class OpenCharactersBoosterActivationPanel : OpenCellsBoosterActivationPanel
{
    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<BaseFieldController>() is not { } field) return false;
        var closed = GetClosedCells(field);
        RandomSource.Shared.Shuffle(closed);
        // The pattern fails on an empty list, so with no closed cell the booster is used up
        // without a reveal.
        if (closed.Take(Config.Count).ToList() is [var first, ..] cells)
        {
            if (!cells.Exists(cell => cell.IsCellVisibleOnField())) await WaitForFocus(field, first);
            await Reveal();
            await OpenCells(field, cells, Origin, interval: 0.2f, LetterSource.Firework);
        }
        UseBooster();
        return true;
    }
}

/// <summary>Flies to the hint button, whose hints open more from then on.</summary>
public sealed class HintBoosterActivationPanel : BaseGameBoosterActivationPanel
{
    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<HintController>() is not { } hints) return false;
        await Reveal();
        await FlyTo(hints.ButtonRect.Node.Middle());
        // Every type but VelkHint gets the triple hint.
        hints.ActivateHint(Config.BoosterType == EGameBoosterType.VelkHint ? EHintType.SameCiphersHint : EHintType.TripleHint);
        return true;
    }
}
