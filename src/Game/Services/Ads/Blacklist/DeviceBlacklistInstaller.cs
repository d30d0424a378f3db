/*
 * Supplies the lists of blacklisted devices and ties them to the permission for advertisements.
 * DeviceBlacklistWaiter feeds each provider's lists to the service during startup, and the
 * decorated checker then asks that service.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

public interface IDeviceBlacklistProvider
{
    IEnumerable<string> GetDeviceNames();
    IEnumerable<string> GetDeviceModels();
}

sealed class DeviceBlacklistProviderTextFile(DeviceBlacklistServiceConfig config) : IDeviceBlacklistProvider
{
    /// <summary>
    /// Entries may keep a carriage return or be empty, since the service trims them and doesn't
    /// look up an empty device name.
    /// </summary>
    public IEnumerable<string> GetDeviceNames() => config.DeviceNamesList.Split('\n');
    public IEnumerable<string> GetDeviceModels() => config.DeviceModelsList.Split('\n');
}

/// <summary>One list, of names and models alike.</summary>
public sealed class DeviceBlackRemoteConfig : RemoteConfig, IDeviceBlacklistProvider
{
    [field: RemoteJSONFieldGrowthbook("device_black_list", typeof(List<string>))] public List<string> DeviceBlackList { get; set; } = [];

    public IEnumerable<string> GetDeviceNames() => DeviceBlackList;
    public IEnumerable<string> GetDeviceModels() => DeviceBlackList;
}

/// <summary>A device is blacklisted by the lists that came with the game, or by the remote one.</summary>
public sealed class DeviceBlacklistInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<DeviceBlacklistServiceConfig>();
        Container.BindSettings<DeviceBlackRemoteConfig>();
        Container.Bind<IDeviceBlacklistProvider, DeviceBlacklistProviderTextFile>();
        Container.BindAll<DeviceBlacklistService>();
        Container.Bind<IWaiter, DeviceBlacklistWaiter>();
        // Wraps the checker bound before, such as the one from AdsCoreInstaller. Advertisements
        // then need the consent of both.
        Container.Decorate<IAdsAllowedChecker, DeviceBlacklistAdsAllowedChecker>();
    }
}
