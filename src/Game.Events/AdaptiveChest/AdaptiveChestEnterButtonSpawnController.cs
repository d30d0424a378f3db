/*
 * Names the chain's coming run as one that needs a button in the menu while the chain waits and no
 * run is started or lined up.
 */
namespace Zarnock.Game.Events.AdaptiveChest;

/// <summary>The button of a run that is waited for.</summary>
public sealed class AdaptiveChestEnterButtonSpawnController(AdaptiveChestEventProvider provider) : BaseEventEnterButtonSpawnController
{
    const string EventName = EventsConstants.EventsNames.AdaptiveChest;

    /// <summary>
    /// A delay of 0 gives an empty list, since there is no wait to count down.
    /// </summary>
    protected override List<(string EventName, string EventId)> GetEvents() =>
        provider.IsWaitingForRestart && provider.Rules.RestartDelay != 0 && !Events.IsEventStartedByName(EventName) && Events.GetEventToStartByName(EventName) is null
            ? [(EventName, provider.GetEventIdForRestart())]
            : [];
}
