using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Flow;

/// <summary>Makes a new controller for every attempt, so that two of them can't get mixed up.</summary>
[Unfinished("only the endless campaign can be started")]
public sealed class StartLevelControllerFactory(Container container)
{
    /// <summary>Null for a mode that can't be started.</summary>
    public IStartLevelController? CreateController(ELevelMode levelMode) => levelMode switch
    {
        ELevelMode.Endless => container.Create<EndlessModeLevelStartController>(),
        _ => null,
    };
}
