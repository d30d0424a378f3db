namespace Zarnock.Game.App;

/// <summary>Marks a moment that a record keeps: a date, a timestamp, or ticks in a long; or a map of such. <see cref="ClockWatch"/> looks after it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public abstract class StoredMomentAttribute : Attribute
{
    /// <summary>It was taken from <see cref="TimeController"/> and is compared with it, not with the device's clock.</summary>
    public bool IsByGameClock { get; init; }
}

/// <summary>Marks the moment in which something happened.</summary>
public sealed class HappenedAtAttribute : StoredMomentAttribute
{
    /// <summary>The timestamp was taken from the player's clock, not from UTC.</summary>
    public bool IsLocal { get; init; }
}

/// <summary>Marks the moment in which something that the player has ends, or something that he waits for comes.</summary>
public sealed class DueAtAttribute : StoredMomentAttribute;
