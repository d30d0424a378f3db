using Zarnock.Game.Ui.Popups;

namespace Zarnock.Game.Events;

public sealed class RegularEventStartBehaviour(RegularEventImageController images) : BaseEventStartBehaviour
{
    protected override int GetPriority() => 30;
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => images.IsEventImageLoaded(entry, rewardId);
}

public sealed class ChestEventStartBehaviour(IEventsReskinModule reskin) : BaseEventStartBehaviour
{
    protected override int GetPriority() => 30;
    protected override bool IsResourcesLoaded(EventScheduleData entry, string rewardId) => true;
    protected override void OnEventHasStarted(EventScheduleData entry) => reskin.LoadSkinForEvent(entry.EventName, entry.StyleId);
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

public class RegularEventFinishBehaviour : BaseEventFinishBehaviour
{
    protected override PopupStackData GetCompletedStackData(EventStorageData data) => MainPanel(data, 80);
    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, 40);
}

public sealed class ChestEventFinishBehaviour : RegularEventFinishBehaviour;

public sealed class TournamentEventFinishBehaviour : BaseEventFinishBehaviour
{
    protected override PopupStackData GetExpiredStackData(EventStorageData data) => FinishPanel(data, 90);
}

/// <summary>Such events are held no more: one that an old save has ends without a word.</summary>
public sealed class SpecialEventFinishBehaviour(IEventModule eventModule) : IEventFinishBehaviour
{
    public void TryFinishEvent(EventStorageData data) => eventModule.FinishEvent(data.EventId, sendCompletedEvent: true);
    public void TryForceFinishEvent(EventStorageData data) { }
}
