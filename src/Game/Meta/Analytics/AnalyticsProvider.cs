using Zarnock.Engine;

namespace Zarnock.Game.Meta;

/// <summary>Tells the analytics what happens in the game.</summary>
[Unfinished("The events of levels, items and offers; nothing is sent.")]
public sealed class AnalyticsProvider
{
    /// <param name="isCache">Nobody can be reached now: the event is kept for later.</param>
    public void SendServerContentEvent(string eventName, string bundleName, string contentType, string trigger, bool isCache) { }

    public void SendServerContentResponseEvent(
        string eventName, string bundleName, string contentType, string trigger, string result, string response, bool isCache) { }
}
