namespace Zarnock.Game.App;

/// <summary>Gives the player what a reward says.</summary>
public class GetReward(User user)
{
    public virtual void Apply(RewardConfig config)
    {
        user.AddItem(config.GetRewardItem());
        user.Save();
    }
}
