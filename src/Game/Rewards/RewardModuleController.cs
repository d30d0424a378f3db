using Zarnock.Engine;

namespace Zarnock.Game.Rewards;

/// <summary>Gives the player what is still due to him.</summary>
[Unfinished("nothing is ever due yet")]
public sealed class RewardModuleController
{
    public void CheckRewards() { }
}
