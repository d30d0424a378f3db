/*
 * Finds the pack picture for several places, each class asking a provider of its own. The base
 * class calls FindIcon at each refresh and disables the image when it gets null. A provider that
 * is not bound and a place without a pack both end in that null, so neither needs a case of its
 * own.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Drawing;

namespace Zarnock.Game.Rewards;

/// <summary>On the button of the campaign.</summary>
public sealed class AlbumEventEndlessLevelsRewardWidget : AlbumRewardWidget
{
    [Inject(Optional = true)] IAlbumEndlessLevelsRewardProvider? Rewards { get; set; }

    protected override Sprite? FindIcon() => Rewards?.GetEndlessLevelReward()?.GetPackIcon();
}

/// <summary>That of the level which is being played.</summary>
public sealed class AlbumLevelRewardWidget : AlbumRewardWidget
{
    [Inject(Optional = true)] IAlbumReviveCurrencyProvider? Rewards { get; set; }

    protected override Sprite? FindIcon() => Rewards?.GetCurrentLevelReward()?.GetPackIcon();
}

/// <summary>On the calendar's card in the menu.</summary>
public sealed class AlbumMonthlyMenuRewardWidget : AlbumRewardWidget
{
    [Inject(Optional = true)] IAlbumMonthlyRewardProvider? Rewards { get; set; }

    /// <summary>
    /// HasAnyMonthlyRewards tells no rarity, so the picture is that of rarity 1, the most common. A
    /// provider that is not bound fails the pattern too.
    /// </summary>
    protected override Sprite? FindIcon() => Rewards is { HasAnyMonthlyRewards: true } ? AlbumPacks.GetPackIcon(1) : null;
}

public sealed class ChestAlbumRewardWidget : AlbumRewardWidget
{
    [Inject(Optional = true)] IAlbumChestRewardProvider? Rewards { get; set; }

    protected override Sprite? FindIcon() => Rewards?.GetAlbumRewardForChest()?.GetPackIcon();
}
