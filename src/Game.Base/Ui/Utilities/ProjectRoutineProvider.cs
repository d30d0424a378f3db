using System.Collections;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Ui.Utilities;

/// <summary>Runs routines for services, which have no node of their own. They end with the game.</summary>
public sealed class ProjectRoutineProvider : Component
{
    /// <summary>Calls something after so many seconds of game time, at the earliest in the next frame.</summary>
    public Routine InvokeDelayed(Action action, float delayInSeconds)
    {
        return StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return delayInSeconds;
            action();
        }
    }
}
