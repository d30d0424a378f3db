using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Flow;

/// <summary>Makes a new controller for every defeat.</summary>
[Unfinished("the event whose levels are played for a currency has a controller of its own")]
public sealed class DefeatLevelFactory(Container container)
{
    public IDefeatLevelController CreateDefeatLevelController() => container.Create<OutOfMistakesDefeatLevelController>();
}
