/*
 * Fits the tournament into the shared life of scheduled events: which schedule is read, when one
 * may start and how it ends. The enabled switch guards the start. At the end the rivals first play
 * up to the moment, and the place that results decides whether the player has completed the event
 * or merely let it expire. PutAway then notes the place, reports the end and clears the
 * tournament.
 */
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events.Tournament;

public sealed class TournamentEventScheduleDataProvider() : CampaignEventScheduleDataProvider(EEventCategory.Tournament)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListTournament;
}

public sealed class TournamentEventStartBehaviour(TournamentProvider tournament) : BaseEventStartBehaviour
{
    public override void TryStartEvent(EventScheduleData entry)
    {
        if (tournament.IsTournamentEnabled) base.TryStartEvent(entry);
    }

    protected override int GetPriority() => 80;
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => true;
    protected override bool IsCachedEventCanStart(EventStorageData data) => tournament.IsTournamentEnabled && base.IsCachedEventCanStart(data);

    /// <summary>What it gives depends on the player's place.</summary>
    protected override bool HasRewardForEvent(EventScheduleData entry, out string rewardId)
    {
        rewardId = "";
        return true;
    }
}

/// <summary>The last panel has a chest for the first places.</summary>
public sealed class TournamentEventFinishBehaviour(
    TournamentController controller, TournamentProvider provider, TournamentStorageModel storage, TournamentAnalyticsProvider analytics)
    : BaseEventFinishBehaviour
{
    public override void TryFinishEvent(EventStorageData data)
    {
        // While the game was closed, they have played on.
        if (data.IsEventExpired()) controller.BotsController?.ForceUpdateBots();
        // The base comes second because the place is worked out from the rivals' points, which
        // must be up to date by then.
        base.TryFinishEvent(data);
    }

    public override void PutAway(EventStorageData data)
    {
        // Until now it is the one that the player saw last.
        storage.Data.PlayerPlace = controller.GetPlayerPlace();
        analytics.SendTournamentEvent(data, TournamentReports.Lose);
        base.PutAway(data);
        // Comes last, since it clears the points and rivals from which the place is worked out.
        controller.FinishTournament();
    }

    public override string Describe(EventStorageData data) => ContestKit.NameOfPlace(controller.GetPlayerPlace());

    /// <summary>
    /// The end of the time is not enough: with rewards for places 1 to 3, a player in place 4 has
    /// not completed it.
    /// </summary>
    protected override bool IsEventCompleted(EventStorageData data) => data.IsEventExpired() && provider.TryGetRewardData(controller.GetPlayerPlace(), out _);
    protected override PopupStackData GetCompletedStackData(EventStorageData data) => FinishPanel(data, 90);
    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data);
}
