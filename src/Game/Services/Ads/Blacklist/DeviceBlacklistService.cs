using Zarnock.Engine.Platform;
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Knows devices that must not see advertisements.</summary>
public interface IDeviceBlacklistService
{
    bool IsDeviceBlacklisted { get; }
}

public sealed class DeviceBlacklistServiceConfig
{
    /// <summary>A tester's answer, whatever the lists say.</summary>
    public bool? DebugIsBlacklisted { get; set; }

    /// <summary>The lists that come with the game, each entry on a line of its own.</summary>
    public string DeviceNamesList { get; set; } = "";
    public string DeviceModelsList { get; set; } = "";
}

sealed class DeviceBlacklistService(DeviceBlacklistServiceConfig config) : IDeviceBlacklistService
{
    bool m_isListed;

    public bool IsDeviceBlacklisted => config.DebugIsBlacklisted ?? m_isListed;

    /// <summary>Looks this device up. Case and space around an entry don't count, and an empty one is none.</summary>
    public void Initialize(IEnumerable<string> names, IEnumerable<string> models) =>
        m_isListed |= IsListed("name", Device.Current.Name, names) || IsListed("model", Device.Current.Model, models);

    static bool IsListed(string kind, string value, IEnumerable<string> entries)
    {
        if (value == "" || !entries.Any(entry => entry.Trim().Equals(value, StringComparison.OrdinalIgnoreCase))) return false;
        MetaLogger.Get(LogCategories.DevicesBlacklist).Log($"Found device {kind} '{value.ToLowerInvariant()}' in blacklist");
        return true;
    }
}

sealed class DeviceBlacklistAdsAllowedChecker(IAdsAllowedChecker baseChecker, IDeviceBlacklistService blacklistService) : IAdsAllowedChecker
{
    public bool AreAdsAllowed => !blacklistService.IsDeviceBlacklisted && baseChecker.AreAdsAllowed;
}
