namespace Zarnock.Game.App;

/// <summary>Marks what a record keeps of the moment in which something happened, as a date or a timestamp. <see cref="ClockWatch"/> looks after it.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class HappenedAtAttribute : Attribute;

/// <summary>Marks the moment in which something that the player has ends, or something that he waits for comes.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class DueAtAttribute : Attribute;
