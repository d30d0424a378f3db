using Zarnock.Engine;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events;

/// <summary>The packs of cards that other events give on top of their own rewards.</summary>
[Unfinished("there are no albums yet")]
public sealed class AlbumEventRewardProvider
{
    public RewardData? GetAlbumRewardForChest() => null;

    public void ApplyAlbumRewardsForThematicEvent(int chapter, string eventName, Action onCompleted) => onCompleted();
}
