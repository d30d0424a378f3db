/*
 * Answers from the settings whether skip-its are on, what the shop sells and what a placement
 * costs. Three narrow interfaces split the answers, so that a consumer takes just the part it
 * needs. Nothing is kept here: the config is read again at each call, so replaced settings count
 * at once.
 */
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

public interface ISkipItPlacementProvider
{
    bool IsSkipItAvailableAtPlacement(SkipItPlacementType placementType);

    /// <summary>False, and −1, where nothing can be paid so.</summary>
    bool TryGetSkipItsNeededCount(SkipItPlacementType placementType, out int count);
}

/// <summary>Skip-its are tickets that the player hands in instead of watching a video.</summary>
public sealed class SkipItModuleProvider(SkipItConfig config) : ISkipItModuleStatus, ISkipItShopProductsInfo, ISkipItPlacementProvider
{
    public bool IsEnabled => config.RemoteData.Enabled;
    public bool IsFreeSkipItIncluded => config.RemoteData.IsFirstSkipItFree;
    public int FreeSkipItCooldownMinutes => config.RemoteData.FreeSkipItCooldownMinutes;
    public InAppProductData? FreeSkipItProductData => config.RemoteData.FreeSkipItProductData;
    public InAppProductData? SkipItInGameOfferData => config.RemoteData.SkipItInGameProductData;
    public InAppProductData? SkipItSaleInGameOfferData => config.RemoteData.SkipItSaleInGameProductData;
    public IReadOnlyList<InAppProductData> SkipItProductsData => config.RemoteData.SkipItShopProductsData;

    /// <summary>Null when the settings name none.</summary>
    public string? GetSkipItsRollBackPopupGuid() =>
        config.LocalData.PopupsReferences.AssetReference.Find(reference => reference.AssetId == SkipItsConstants.SkipItsRollBackPopup)?.PanelGuid;

    public int GetDefaultCounter() => config.RemoteData.DefaultSkipitsCount;

    /// <summary>
    /// Default has no price of its own and just asks whether the feature is on. Another placement
    /// also needs an entry in the settings: with one for Revive alone, BuyHintOnLevel gives false.
    /// </summary>
    public bool IsSkipItAvailableAtPlacement(SkipItPlacementType placementType) =>
        placementType == SkipItPlacementType.Default ? IsEnabled : TryGetSkipItsNeededCount(placementType, out _);

    public bool TryGetSkipItsNeededCount(SkipItPlacementType placementType, out int count)
    {
        // With the feature off nothing is looked up, so entries left in the settings don't keep a
        // placement open. Of two entries for one placement, the first counts.
        var placement = IsEnabled ? Array.Find(config.RemoteData.PlacementsData, data => data.PlacementType == placementType) : null;
        // An entry with a price of 0 gives true and 0, so go by the returned bool and not by the
        // count.
        count = placement?.SkipItsCount ?? -1;
        return placement is not null;
    }
}
