namespace Zarnock.Game.Analytics;

/// <summary>An advertisement has brought something in.</summary>
public sealed record CumulativeRevenueUpdate;

/// <summary>An advertisement between two screens was counted.</summary>
public sealed record InterWatchedUpdate;

/// <summary>A video that was watched to its reward was counted.</summary>
public sealed record RewardVideoWatchedUpdate;
