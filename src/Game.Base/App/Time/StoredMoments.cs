namespace Zarnock.Game.App;

/// <summary>
/// Marks what a record keeps of the moment in which something happened: a date, a timestamp, or ticks in a long; or a map of such. <see cref="ClockWatch"/>
/// looks after it.
/// </summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class HappenedAtAttribute : Attribute
{
    /// <summary>The timestamp was taken from the player's clock, not from UTC.</summary>
    public bool IsLocal { get; init; }
}

/// <summary>Marks the moment in which something that the player has ends, or something that he waits for comes.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class DueAtAttribute : Attribute;
