/*
 * Works out from storage and settings whether the first stream is on and when it ends.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

public sealed class EventFirstStreamDataProvider(EventFirstStreamRemoteConfig config, EventFirstStreamStorageModel storage, GameTime time)
{
    public bool IsEnabled => GetRemoteData().IsEnabled;
    public bool WasEnabled => storage.Data.WasEnabled;

    /// <summary>
    /// Begun on Monday at noon with a Duration of 3, it ends on Thursday at noon.
    /// </summary>
    public DateTime EndDateTime => TimeExtensions.GetDateTimeFromTimestamp(storage.Data.StartFirstStreamTimeStamp).AddDays(GetRemoteData().Duration);

    /// <summary>It has begun for this player, and its days are not over.</summary>
    public bool IsActive => IsEnabled && storage.Data.IsEnabled && time.UtcNow < EndDateTime;

    /// <summary>
    /// The cached copy wins over the current config, which keeps a running stream on the settings
    /// it began with.
    /// </summary>
    public EventFirstStreamRemoteData GetRemoteData() => storage.Data.CachedRemoteData ?? GetSettingsForCache();
    public EventFirstStreamRemoteData GetSettingsForCache() => config.RemoteData;
}
