/*
 * Tells the shop whether skip-its are enabled and which products belong to them. NoSkipItProducts
 * implements both interfaces and answers as if switched off, with a false status, no single
 * products and an empty list.
 */
using Zarnock.Engine;
using Zarnock.Game.Services;

namespace Zarnock.Game.Features.Offers;

public interface ISkipItModuleStatus
{
    bool IsEnabled { get; }
}

/// <summary>What the shop sells in place of hints while there are skip-its.</summary>
public interface ISkipItShopProductsInfo
{
    int FreeSkipItCooldownMinutes { get; }
    InAppProductData? FreeSkipItProductData { get; }
    InAppProductData? SkipItInGameOfferData { get; }
    InAppProductData? SkipItSaleInGameOfferData { get; }
    IReadOnlyList<InAppProductData> SkipItProductsData { get; }
}

[Unfinished("there are no skip-its yet")]
sealed class NoSkipItProducts : ISkipItModuleStatus, ISkipItShopProductsInfo
{
    public bool IsEnabled => false;
    public int FreeSkipItCooldownMinutes => 0;
    public InAppProductData? FreeSkipItProductData => null;
    public InAppProductData? SkipItInGameOfferData => null;
    public InAppProductData? SkipItSaleInGameOfferData => null;
    /// <summary>
    /// Empty and not null, so it can be looped over without a check, unlike the single products
    /// above.
    /// </summary>
    public IReadOnlyList<InAppProductData> SkipItProductsData => [];
}
