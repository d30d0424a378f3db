using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>After the remote settings have come, and before advertisements start.</summary>
sealed class DeviceBlacklistWaiter(DeviceBlacklistService service, IDeviceBlacklistProvider[] providers) : AbstractWaiter
{
    public override int Order => -50;

    public override Task<bool> Execute(CancellationToken token)
    {
        foreach (var provider in providers) service.Initialize(provider.GetDeviceNames(), provider.GetDeviceModels());
        return Task.FromResult(true);
    }
}
