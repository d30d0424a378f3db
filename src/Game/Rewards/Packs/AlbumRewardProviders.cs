using R3;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Rewards;

// The packs that other parts of the game give. Each answers null while no album is collected, or where it has no pack. A game without albums has none
// of these bound.

public interface IAlbumEndlessLevelsRewardProvider
{
    /// <summary>For the level of the campaign that is to be played.</summary>
    RewardData? GetEndlessLevelReward();

    /// <summary>For the one that has just been won.</summary>
    RewardData? GetCompletedEndlessLevelReward();
}

public interface IAlbumChestRewardProvider
{
    RewardData? GetAlbumRewardForChest();
}

public interface IAlbumRegattaRewardProvider
{
    /// <param name="placeIndex">0 is the first place.</param>
    RewardData? GetAlbumRewardForRegatta(int placeIndex);
}

public interface IAlbumThematicEventRewardProvider
{
    /// <param name="pageIndex">0 is the first chapter.</param>
    RewardData? GetAlbumRewardForThematicEvent(int pageIndex, string eventName);

    /// <summary>The chapter is full. The pack is the player's from now on, and is still to be opened; null if there is none.</summary>
    RewardData? GiveAlbumRewardForThematicEvent(int pageIndex, string eventName);
}

public interface IAlbumMonthlyRewardProvider
{
    /// <summary>Today's quote brings a pack, and is still to be solved.</summary>
    bool HasAnyMonthlyRewards { get; }

    RewardData? GetAlbumRewardForMonthly(DateTime levelDate);
}

public interface IAlbumReviveCurrencyProvider
{
    /// <summary>What the level that is being played would bring.</summary>
    RewardData? GetCurrentLevelReward();
}

public interface IAlbumShopProvider
{
    RewardData? GetAlbumRewardForProduct(string productId);
}

public interface IAlbumEventLifeTimeProvider
{
    /// <summary>An album is collected, and its pictures are on the device. Nothing of it is offered otherwise.</summary>
    ReadOnlyReactiveProperty<bool> IsEventActiveReactiveProperty { get; }
}

public static class AlbumPacks
{
    /// <summary>From the most common kind to the rarest.</summary>
    public const int RarityCount = 5;

    public static Sprite? GetPackIcon(this RewardData pack) => GetPackIcon(pack.Value);

    /// <summary>Null for a rarity that there is not.</summary>
    /// <param name="part">Of a pack that is being torn open.</param>
    public static Sprite? GetPackIcon(int rarity, string part = "") => rarity is >= 1 and <= RarityCount ? Resources.Load<Sprite>($"album-pack-{rarity}{part}") : null;

    /// <summary>Shows a pack that was given, and that no screen shows as an item. Ends when the player has seen all that it brought.</summary>
    public static Task OpenPack(this RewardApplyBehaviourFactory behaviours, RewardData pack) =>
        behaviours.GetBehaviour(RewardType.AlbumPack) is IPackOpener opener ? opener.Open(pack) : Task.CompletedTask;
}

public interface IPackOpener
{
    Task Open(RewardData pack);
}
