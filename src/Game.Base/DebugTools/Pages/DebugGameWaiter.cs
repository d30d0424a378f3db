using Zarnock.Game.App;

namespace Zarnock.Game.DebugTools;

/// <summary>Publishes every page, once the saves that they show are loaded.</summary>
public sealed class DebugGameWaiter(IReadOnlyList<IDebugGameController> controllers) : AbstractWaiter
{
    public override int Order => -100;

    public override Task<bool> Execute(CancellationToken token)
    {
        foreach (var controller in controllers) controller.Initialize();
        return Task.FromResult(true);
    }
}
