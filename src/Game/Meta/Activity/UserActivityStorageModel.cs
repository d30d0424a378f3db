using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Meta;

[StoredAs("Project.UserActivityModule.Storage.UserActivityStorageModel")]
public sealed class UserActivityStorageModel : BinaryDataModel<UserActivityStorage>, IAutoBindDataModel, IAutoLoadDataModel
{
    /// <summary>Now, the second in which the day began.</summary>
    public static long Today => GetDay(TimeExtensions.GetNowTimestamp());

    const int SecondsADay = 24 * 60 * 60;

    /// <summary>Changes today's record, or a new one, and saves.</summary>
    public void ChangeToday<T>(List<T> days, Action<T> change, Predicate<T>? isMeant = null) where T : BaseActivityData, new()
    {
        var today = Today;
        if (days.Find(day => day.DateTimestamp == today && (isMeant?.Invoke(day) ?? true)) is not { } data) days.Add(data = new T { DateTimestamp = today });
        change(data);
        // What was taken back altogether leaves nothing behind.
        if (data.Count <= 0) days.Remove(data);
        Save();
    }

    static long GetDay(long timestamp) => timestamp - timestamp % SecondsADay;
}
