using System.Numerics;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.Rewards;

public sealed class CurrencyRewardPanelData : UIPanelData
{
    /// <summary>The total before the reward.</summary>
    public int LastCounterValue { get; init; }
    /// <summary>Whether the amount stands beside what flies.</summary>
    public bool ShowRewardAddValue { get; init; }
    public Vector3 RewardSpawnPosition { get; init; }
    /// <summary>Its id names the currency.</summary>
    public RewardData Reward { get; init; } = new();
    public Action? EventCompleted { get; init; }
}
