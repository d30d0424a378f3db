using Zarnock.Game.Levels;

namespace Zarnock.Game.Meta;

/// <summary>Adds what a feature knows to the events of a level.</summary>
public interface IAnalyticsEventParametersProvider
{
    /// <summary>Null when it has nothing to say to this event.</summary>
    Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData);
}

/// <summary>Keeps facts about levels that are to be reported.</summary>
public interface IAnalyticsEventClearParametersProvider
{
    /// <summary>The level is over for good: forget what was kept about it.</summary>
    void ClearParameters(string levelId);
}

/// <summary>Reports what is fetched from the content server.</summary>
public interface IServerContentAnalytics
{
    /// <param name="isCache">Nobody can be reached now: the event is kept for later.</param>
    void SendServerContentEvent(string eventName, string bundleName, string contentType, string trigger, bool isCache);

    void SendServerContentResponseEvent(
        string eventName, string bundleName, string contentType, string trigger, string result, string response, bool isCache);
}
