/*
 * Starts an event level by waiting for SolitaireEventPanel to open, pausing 0.1 seconds and
 * emulating the start click; it returns true without looking at what the click led to.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Solitaire;

/// <summary>Plays the book that the developer has opened.</summary>
public sealed class StartSolitaireModeAutoTest : BaseStartModeAutoTest<SolitaireGameplayPanel>
{
    protected override async Task<bool> StartLevel(CancellationToken token)
    {
        var book = await WaitPanelOpen<SolitaireEventPanel>(token);
        await Wait.Seconds(0.1, token);
        book.EmulationStartLevelClick();
        return true;
    }
}
