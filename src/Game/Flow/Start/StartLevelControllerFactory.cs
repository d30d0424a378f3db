using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Makes a new controller for every attempt, so that two of them can't get mixed up.</summary>
public sealed class StartLevelControllerFactory(Container container, LevelModes modes)
{
    /// <summary>Null for a mode that can't be started.</summary>
    public IStartLevelController? CreateController(ELevelMode levelMode) => modes[levelMode].Start?.Invoke(container);
}
