using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>Knows devices that must not see advertisements.</summary>
public interface IDeviceBlacklistService
{
    bool IsDeviceBlacklisted { get; }
}

[Unfinished("the list; no device is on it")]
public sealed class DeviceBlacklistService : IDeviceBlacklistService
{
    public bool IsDeviceBlacklisted => false;
}
