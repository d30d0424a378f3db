/*
 * Clicks up to four random selectable cells and logs when the field's primary selection is then a
 * different one. Only a missing field ends the test through Stop; an empty list is logged and
 * still returns true.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Play;

namespace Zarnock.Game.DebugTools;

/// <summary>Taps a few cells.</summary>
public sealed class SelectorAutoTest : BaseAutoTest
{
    const int TapsCount = 4;

    public override async Task<bool> RunTest(CancellationToken token)
    {
        if (Scene.FindFirst<BaseFieldController>() is not { } field) return Stop("Cant find game panel elements");
        // Collected once, before the clicks, so a cell can be drawn again.
        var cells = field.GetCellControllers().FindAll(static cell => cell.IsSelectable());
        if (cells.Count == 0) SendLog("There are no cells to click on!");
        for (var i = 0; i < TapsCount && cells.Count > 0; i++)
        {
            var cell = cells[Random.Shared.Next(cells.Count)];
            cell.EmulationClick();
            await Wait.Seconds(0.1, token);
            if (field.PrimarySelectedCell != cell) SendLog("Cant select cell");
        }
        return true;
    }
}
