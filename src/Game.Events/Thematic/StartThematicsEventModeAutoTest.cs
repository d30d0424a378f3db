/*
 * Starts a picture book level for automatic play: it waits for the book's panel to open, pauses
 * for a tenth of a second and then imitates a click on its start.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Events.Thematic;

/// <summary>Plays the picture book that the developer has opened.</summary>
public sealed class StartThematicsEventModeAutoTest : BaseStartModeAutoTest<ThematicsEventGamePanel>
{
    protected override async Task<bool> StartLevel(CancellationToken token)
    {
        var book = await WaitPanelOpen<ThematicsEventPanel>(token);
        await Wait.Seconds(0.1, token);
        book.EmulationStartLevelClick();
        return true;
    }
}
