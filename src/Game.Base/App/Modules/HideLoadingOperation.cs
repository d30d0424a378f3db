using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>Takes down a loading panel that was left up.</summary>
public sealed class HideLoadingOperation : Operation
{
    protected override async Task<bool> ExecuteCommand(CancellationToken token)
    {
        await HideLoadingPanel();
        return true;
    }

    public sealed class Factory : Factory<HideLoadingOperation>;
}
