namespace Zarnock.Game.Services;

public sealed class IpApiConfig
{
    /// <summary>Services that tell where a device is, in the order in which they are asked.</summary>
    public string[] GeoApiURLs = [];

    /// <summary>Seconds for each.</summary>
    public int RequestTimeout = 3;

    /// <summary>Counts only together with the debug console.</summary>
    public DebugRegion DebugForcedRegion;
}
