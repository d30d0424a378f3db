namespace Zarnock.Game.Services;

/// <summary>What was earned since an event was last sent.</summary>
public class MaxAdRevenueEventData
{
    public string EventName = "";
    public decimal Revenue;

    /// <summary>Made when it is first needed.</summary>
    public static T Of<T>(List<T> entries, string eventName) where T : MaxAdRevenueEventData, new()
    {
        if (entries.Find(entry => entry.EventName == eventName) is not { } known) entries.Add(known = new() { EventName = eventName });
        return known;
    }
}
