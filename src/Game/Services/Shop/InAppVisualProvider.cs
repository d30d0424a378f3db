using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>How products look at each place where they are offered.</summary>
public sealed class InAppProductVisualConfig
{
    public InAppPlacementVisualInfo[] InAppPlacementVisualInfo { get; init; } = [];
}

public sealed record InAppPlacementVisualInfo(string Placement, InAppProductVisualInfo[] ProductVisualInfo);

/// <param name="TitleLocalizationKey">Its text may have a place for a count.</param>
public sealed record InAppProductVisualInfo(string ProductId, string TitleLocalizationKey, InAppProductIconData IconData)
{
    /// <summary>For a product whose look nobody has told.</summary>
    public static InAppProductVisualInfo Parcel { get; } = new("", "store.parcel", new() { m_icon = "parcel", IconSize = new(88) });

    /// <summary>In the player's language, with the amount of the first reward.</summary>
    public string GetTitle(InAppProductData? product) => Terms.Translate(TitleLocalizationKey, product?.GetRewards().FirstOrDefault()?.Value);
}

public sealed class InAppVisualProvider(InAppProductVisualConfig config)
{
    /// <exception cref="InvalidOperationException">The settings tell it twice.</exception>
    public InAppProductVisualInfo? GetVisualInfo(string placement, string productId) =>
        config.InAppPlacementVisualInfo.SingleOrDefault(info => info.Placement == placement)?.ProductVisualInfo.SingleOrDefault(info => info.ProductId == productId);

    public InAppProductIconData? GetIconData(string placement, string productId) => GetVisualInfo(placement, productId)?.IconData;
}
