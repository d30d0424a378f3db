/*
 * Ends the run when a tutorial is in progress half a second after the step begins, as the steps
 * behind it don't play lessons.
 */
using Zarnock.Engine.Tasks;
using Zarnock.Game.Features.Tutorials;

namespace Zarnock.Game.DebugTools;

/// <summary>A lesson wants a person.</summary>
public sealed class CheckTutorialAutoTest(TutorialProgressProvider tutorialProgressProvider) : BaseAutoTest
{
    public override async Task<bool> RunTest(CancellationToken token)
    {
        await Wait.Seconds(0.5, token);
        return !tutorialProgressProvider.TutorialIsProgress.Value || Stop("Any tutorial active. Stop auto test.");
    }
}
