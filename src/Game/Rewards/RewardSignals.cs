using Zarnock.Game.Meta;

namespace Zarnock.Game.Rewards;

/// <summary>A reward has moved the player on in a mode, or in an event of it.</summary>
public sealed record RewardLevelProgressUpdatedSignal(ELevelMode LevelMode, bool IsEventProgressUpdated);

/// <summary>Currency of an event, or points of a tournament, have arrived at their counter.</summary>
public sealed record CurrencyRewardHasBeenAppliedSignal(string EventName);
