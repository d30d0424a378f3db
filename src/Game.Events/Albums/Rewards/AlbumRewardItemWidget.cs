using Zarnock.Engine.Drawing;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Albums;

/// <summary>A pack among other rewards. Its value is its rarity, and no amount.</summary>
public sealed class AlbumRewardItemWidget : CurrencyRewardItemWidget
{
    protected override Sprite? FindIcon(string rewardId) => RewardData.GetPackIcon();
}
