/*
 * Clears the way to the board by hiding the announcer at once and then clicking the default button
 * of each level presentation, one per second, until none is found.
 */
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.DebugTools;

/// <summary>Takes the announcer away, and clicks through whatever else the level presents of itself.</summary>
public sealed class HideAnnouncerAutoTest : BaseAutoTest
{
    /// <summary>
    /// Bounds the loop to about twenty seconds, should a presentation not go away; the step
    /// succeeds even then.
    /// </summary>
    const int MostRounds = 20;

    public override async Task<bool> RunTest(CancellationToken token)
    {
        UIManager.HidePanel<AnnouncerPopupPanel>(hideInstant: true);
        for (var round = 0; round < MostRounds; round++)
        {
            await Wait.Seconds(1, token);
            if (Scene.FindAll<AbstractUiPanel>().Find(static panel => panel is ILevelPresentation) is not { } presentation) break;
            presentation.m_defaultButton?.Click();
        }
        return true;
    }
}
