/*
 * Holds the adaptive reward settings of events from remote configuration, and finds the first
 * entry with a given name, or null.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Events;

public sealed class EventAdaptiveRewardConfig : RemoteConfig
{
    [RemoteJSONFieldGrowthbook("event_adaptive_reward_data", typeof(List<EventAdaptiveRewardData>))]
    public List<EventAdaptiveRewardData> AdaptiveRewardData = [];

    public EventAdaptiveRewardData? GetAdaptiveRewardData(string eventName) => AdaptiveRewardData.Find(data => data.EventName == eventName);
}
