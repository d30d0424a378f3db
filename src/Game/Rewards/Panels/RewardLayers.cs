using Zarnock.Game.Ui;

namespace Zarnock.Game.Rewards;

/// <summary>Rewards lie above the popup that gave them, and their counters above the rewards.</summary>
public static class RewardLayers
{
    public const int Rewards = Kit.NoticeOrder + 10, Counters = Rewards + 1;
}
