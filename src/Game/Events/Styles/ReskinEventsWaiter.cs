/*
 * Clears unneeded skins before it starts loading the needed ones, and answers true without waiting
 * for their downloads.
 */
using Zarnock.Engine;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

public sealed class ReskinEventsWaiter(IEventsReskinModule module) : AbstractWaiter
{
    public override int Order => 200;

    public override Task<bool> Execute(CancellationToken token)
    {
        Log.Try(module.ClearSkins);
        module.LoadSkins(consistently: false).Forget();
        return Task.FromResult(true);
    }
}
