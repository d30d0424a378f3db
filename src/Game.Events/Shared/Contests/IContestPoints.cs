namespace Zarnock.Game.Events.Shared;

/// <summary>A contest whose points can be given as a reward.</summary>
public interface IContestPoints
{
    /// <summary>As the reward names it.</summary>
    string RewardId { get; }

    bool IsRunning { get; }
    int Points { get; }

    void Add(int points);
}
