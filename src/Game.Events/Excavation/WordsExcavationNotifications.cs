using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Reminds of a run when it has begun, and once more before it ends.</summary>
public sealed class WordsExcavationNotifications(CustomNotificationManager manager) : IPreLoadInit
{
    const string EventName = WordsExcavationConstants.Ids.EventName;

    public int Order => 0;

    public void PostLoadInit()
    {
        manager.AddNotificationConfig(new("notification_words_excavation_start", "dig.title", "dig.description",
            new WordsExcavationHoursAfterStartFireTime(), new HasEventToStart(EventName), new EventNotStartedCondition(EventName), new WordsExcavationAvailableCondition()));

        var evening = new WordsExcavationHoursBeforeEndFireTime(hoursOffset: -8);
        manager.AddNotificationConfig(new("notification_words_excavation_end", "dig.title", "dig.ends_soon",
            evening, new WordsExcavationHoursBeforeFinishCondition(evening), new FireTimeAvailableCondition(), new WordsExcavationAvailableCondition()));
    }
}

public sealed class WordsExcavationAvailableCondition : NotificationCondition
{
    [Inject] WordsExcavationRemoteDataProvider RemoteData { get; set; } = null!;

    public override bool IsCanSendNotification(PriorityNotificationData notification) => RemoteData.IsUnlocked;
}

/// <param name="hoursOffset">Below zero for a time before the end.</param>
public sealed class WordsExcavationHoursBeforeEndFireTime(int hoursOffset) : ShiftFireTimeData
{
    [Inject] WordsExcavationLifetimeController Lifetime { get; set; } = null!;

    /// <summary>By the local clock; null while none runs.</summary>
    public override DateTime? End => Lifetime.ActiveEventStorageData is { } data ? ToLocal(data.EndDateTime) : null;

    protected override DateTime? Target => End?.AddHours(hoursOffset);
}

/// <summary>A reminder that was put off to the morning may come too late.</summary>
public sealed class WordsExcavationHoursBeforeFinishCondition(WordsExcavationHoursBeforeEndFireTime fireTime) : NotificationCondition
{
    public override bool IsCanSendNotification(PriorityNotificationData notification) => fireTime.GetFireTime() < fireTime.End;
}
