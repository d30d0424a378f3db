using Zarnock.Game.Rewards;

namespace Zarnock.Game.Screens;

/// <summary>What a won level earns for an event, besides its currency. The result shows it, and offers to multiply it. An event binds one.</summary>
public interface IWinGain
{
    /// <summary>A white picture for buttons.</summary>
    string Icon { get; }

    /// <summary>For the level that is being played; null when it earns none.</summary>
    RewardData? GetReward();

    /// <summary>What the event has given for the level is given anew, multiplied.</summary>
    void GiveBack(RewardData reward);
}
