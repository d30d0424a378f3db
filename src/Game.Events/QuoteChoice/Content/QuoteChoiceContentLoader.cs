/*
 * Loads the event's content through its base class and adds the colors that belong to each theme
 * icon. The remote config names the catalog, and the two keys name the assets in it.
 * ReadVisualData turns the loaded JSON into a list, which TryLoadVisualData then searches.
 */
using Zarnock.Game.App;
using Zarnock.Game.Flow.Palettes;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Fetches the sayings, and the pictures of their themes.</summary>
public sealed class QuoteChoiceContentLoader(IAddressablesLoadingService assets, QuoteChoiceRemoteEventLevelsLoader levels, QuoteChoiceRemoteConfig config)
    : BaseEventContentLoader(assets, levels, AtlasKey, VisualDataKey, QuoteChoiceConstants.LogFormat)
{
    /// <summary>
    /// The baker writes the catalog under these same keys.
    /// </summary>
    public const string AtlasKey = "atlas", VisualDataKey = "visual_data";

    List<QuoteChoiceIconsVisualData>? m_iconsVisualData;

    protected override (string Id, string Label) Catalog => (config.LoaderData.CatalogId, config.LoaderData.CatalogLabel);

    /// <summary>
    /// Null when loading fails or when no entry has this icon id.
    /// </summary>
    public async Task<QuoteChoiceIconsVisualData?> TryLoadVisualData(string iconId, CancellationToken token) =>
        await TryLoadVisualData(token) ? m_iconsVisualData?.Find(data => data.IconId == iconId) : null;

    protected override void ReadVisualData(string json) => m_iconsVisualData = PaletteJson.Read<List<QuoteChoiceIconsVisualData>>(json);
}
