/*
 * Picks up to Count closed cells at random, brings one into view if none is seen, opens them, and
 * then uses up the booster.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Play;

namespace Zarnock.Game.Rewards;

/// <summary>Opens some cells by lot.</summary>
public sealed class OpenCharactersBoosterActivationPanel : OpenCellsBoosterActivationPanel
{
    protected override async Task<bool> PlayActivateBoosterAnimation()
    {
        if (Scene.FindFirst<BaseFieldController>() is not { } field) return false;
        var closed = GetClosedCells(field);
        RandomSource.Shared.Shuffle(closed);
        // With 2 closed cells and a Count of 3 both open; with none, only UseBooster runs.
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
