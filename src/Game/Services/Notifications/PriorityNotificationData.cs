using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>A reminder: what it says, when it comes, and what must hold for it to come at all.</summary>
/// <param name="id">Told to the analytics when the player follows it.</param>
/// <param name="title">A term, like the subtitle.</param>
public sealed class PriorityNotificationData(string id, string title, string subTitle, FireTimeData fireTimeData, params NotificationCondition[] conditions)
{
    /// <summary>It was handed over, and has this id there.</summary>
    public event Action<int>? EventNotificationSet;

    public string Id => id;

    /// <summary>When several are due in one hour, the one with the highest priority keeps it.</summary>
    public int Priority { get; init; }

    public FireTimeData FireTimeData => fireTimeData;
    public IReadOnlyList<NotificationCondition> Conditions => conditions;

    /// <summary>When it was last set to come.</summary>
    public DateTime ReceivedDate => NotificationStatistics.GetDateTime(ReceivedDateKey) ?? fireTimeData.GetFireTime();

    string ReceivedDateKey => $"NS_Received_Date_{id}";

    public bool IsCanSendNotification() => Array.TrueForAll(conditions, condition => condition.IsCanSendNotification(this));

    internal void Send(INotificationCenter center, DateTime time)
    {
        NotificationStatistics.SetDateTime(ReceivedDateKey, time);
        var platformId = center.Send(new(Terms.Translate(title), Terms.Translate(subTitle), time, id));
        EventNotificationSet?.Invoke(platformId);
    }
}
