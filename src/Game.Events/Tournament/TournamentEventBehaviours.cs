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

public sealed class TournamentEventFinishBehaviour : BaseEventFinishBehaviour
{
    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, 90);
}
