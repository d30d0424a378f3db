using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Meta;

/// <summary>Notes what the player does.</summary>
public interface IUserActivityTrigger
{
    void Initialize();
}

/// <summary>Tells how often the player did something.</summary>
public interface IActivitySegment
{
    int GetCountByDays(int daysCount);

    /// <summary>Up to yesterday.</summary>
    int GetCountByLifetime();
}

public interface IUserActivityModule
{
    /// <summary>Null, and an error in the log, when there is none.</summary>
    T? GetActivitySegment<T>() where T : class, IActivitySegment;
}

/// <summary>Lets features ask what the player did lately. Those with something of their own to count bind triggers and segments for it.</summary>
public sealed class UserActivityModule(IActivitySegment[] activitySegments, IUserActivityTrigger[] activityTriggers)
    : IUserActivityModule, IInitializable
{
    public void Initialize()
    {
        foreach (var trigger in activityTriggers) trigger.Initialize();
    }

    public T? GetActivitySegment<T>() where T : class, IActivitySegment
    {
        var segment = activitySegments.OfType<T>().SingleOrDefault();
        if (segment is null) Log.Error($"No segment type {typeof(T).FullName} in segmentation module");
        return segment;
    }
}
