using Newtonsoft.Json;
using Zarnock.Engine.Platform;

namespace Zarnock.Game.Services;

/// <summary>A key that a service has issued once for each platform.</summary>
public sealed class CrossPlatformKey
{
    [JsonProperty("m_androidKey")] public string AndroidKey { get; set; } = "";
    [JsonProperty("m_iosKey")] public string IosKey { get; set; } = "";

    public string GetKey() => Device.Current.Platform == PlatformKind.Android ? AndroidKey : IosKey;
}
