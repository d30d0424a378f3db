/*
 * Finds out whether this device is on the testers' list and puts the answer into the RudderStack
 * options as "is_test_device". Run asks IsListed, which takes the cached list if it is fresh
 * enough and otherwise downloads and caches a new one, then looks for the device's advertising id
 * in it. A failed download, an unreadable list or a missing id all give false. The list and the
 * time of its download are stored together, so the cache outlives a run.
 */
using Newtonsoft.Json;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;
using Zarnock.Engine.Platform;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Analytics;

public sealed class TestDeviceConfig
{
    public bool TestDeviceFlagEnabled;

    /// <summary>Where the testers' devices are listed.</summary>
    public string ListUrl = "";
    public float CacheLifetimeHours = 24;

    /// <summary>
    /// A negative setting counts as 0, which leaves a list fresh for no longer than the very tick
    /// it was stored at.
    /// </summary>
    public TimeSpan CacheLifetime => TimeSpan.FromHours(Math.Max(CacheLifetimeHours, 0));
}

public sealed class DeviceInfo
{
    /// <summary>The advertisers' id.</summary>
    [JsonProperty("device_id")] public string DeviceId { get; set; } = "";
    [JsonProperty("label")] public string Label { get; set; } = "";

    public override string ToString() => $"{Label} ({DeviceId})";
}

public sealed class TestDeviceCache
{
    public List<DeviceInfo> Devices { get; set; } = [];
    public long UpdatedAtTicksUtc { get; set; }
}

[StoredAs("Quillmere.Analytics.RudderStack.TestDeviceCacheDataModel")]
public sealed class TestDeviceCacheDataModel : DataModel<TestDeviceCache>, IAutoBindDataModel, IAutoLoadDataModel;

/// <summary>Marks the events of the testers' own devices, so that they don't count as those of players.</summary>
sealed class TestDeviceFlagResolver(RudderStackCustomOptions customOptions, TestDeviceConfig config, TestDeviceCacheDataModel cache, IGaidProvider gaidProvider,
    GameTime time)
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.RudderStack);

    public async Task Run()
    {
        // With the flag off the key is not written at all, which differs from writing false.
        if (config.TestDeviceFlagEnabled) customOptions.Context["is_test_device"] = await IsListed();
    }

    public string? GetDeviceUniqueId() => gaidProvider.TryGetGaidIfResolved(out var id) ? id : null;

    /// <summary>
    /// An empty list is what GetCachedDevices refuses, so the next check downloads again.
    /// </summary>
    public void InvalidateDeviceListCache() => CacheDevices([], 0);

    async Task<bool> IsListed()
    {
        try
        {
            // Null here means that there was no usable cache and that the answer held no list; a
            // failed call throws instead.
            if ((GetCachedDevices() ?? await GetDeviceList()) is not { } devices)
            {
                m_logger.LogWarning("Could not resolve test device list!");
                return false;
            }
            // The id is read after the list has come, and one that is still unresolved counts as
            // not listed. Ids must match exactly, case included.
            var isListed = GetDeviceUniqueId() is { } id && devices.Exists(device => device.DeviceId == id);
            m_logger.Log($"Received test device list. Is test device: {isListed}");
            return isListed;
        }
        catch (Exception e) when (e is not OperationCanceledException)
        {
            m_logger.LogError($"Error while resolving test device list: {e}");
            return false;
        }
    }

    List<DeviceInfo>? GetCachedDevices()
    {
        var age = TimeSpan.FromTicks(time.UtcNow.Ticks - cache.Data.UpdatedAtTicksUtc);
        // With 24 hours set, a list 23 hours old is used and one 25 hours old is not. A negative
        // age means that the clock was set back, and the list is then fetched anew.
        return cache.Data.Devices.Count > 0 && age >= TimeSpan.Zero && age <= config.CacheLifetime ? cache.Data.Devices : null;
    }

    async Task<List<DeviceInfo>?> GetDeviceList()
    {
        using var call = WebCall.Get($"{config.ListUrl}?sheet={Uri.EscapeDataString(Device.Current.AppId)}&platform={AnalyticsPlatform.Name}");
        await call.SendAsync();
        // Caught in IsListed, which logs it and answers false; the old cache stays as it was.
        if (call.Result != WebResult.Success) throw new IOException(call.Error);
        var devices = JsonConvert.DeserializeObject<List<DeviceInfo>>(call.Text);
        if (devices is not null) CacheDevices(devices, time.UtcNow.Ticks);
        return devices;
    }

    void CacheDevices(List<DeviceInfo> devices, long ticks)
    {
        (cache.Data.Devices, cache.Data.UpdatedAtTicksUtc) = (devices, ticks);
        cache.Save();
        m_logger.LogDebug($"Cached {devices.Count} test devices");
    }
}
