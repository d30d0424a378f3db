/*
 * Hands out the level controller of a mode, creating it with the container on first request and
 * returning the same one from then on.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Levels;

public sealed class LevelConfigControllerFactory(Container container, LevelModes modes)
{
    readonly Dictionary<ELevelMode, ILevelConfigController> m_spawnedControllers = [];

    /// <exception cref="NullReferenceException">The mode has no levels.</exception>
    public ILevelConfigController GetCurrentController(ELevelMode levelMode)
    {
        // The throw comes before the assignment, so a mode without levels leaves no entry behind.
        if (!m_spawnedControllers.TryGetValue(levelMode, out var controller))
            m_spawnedControllers[levelMode] = controller = CreateController(levelMode) ?? throw new NullReferenceException(nameof(LevelConfigControllerFactory));
        return controller;
    }

    ILevelConfigController? CreateController(ELevelMode levelMode) => modes[levelMode].Levels?.Invoke(container);
}
