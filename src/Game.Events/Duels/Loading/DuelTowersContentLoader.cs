/*
 * Adds the opponents' colours to the shared loading of event content. The base class gets the
 * loader and the asset keys, and hands the JSON it has read to ReadVisualData, which fills the
 * container that TryLoadVisualData searches.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Duels;

/// <summary>Fetches the towers, and the portraits of their opponents.</summary>
public sealed class DuelTowersContentLoader(IAddressablesLoadingService assets, DuelTowersRemoteEventLevelsLoader levels, DuelTowersDataProvider dataProvider)
    : BaseEventContentLoader(assets, levels, AtlasKey, VisualDataKey, DuelTowersConstants.LogFormat)
{
    public const string AtlasKey = "duels_atlas", VisualDataKey = "duels_visual_data";

    DuelTowersBotIconsContainer? m_iconsVisualData;

    /// <summary>
    /// Looked up at each access, so it follows the loader data of that moment.
    /// </summary>
    protected override (string Id, string Label) Catalog => (dataProvider.LoaderData.CatalogId, dataProvider.LoaderData.CatalogLabel);

    /// <summary>
    /// Null means either that loading failed or that no entry has this icon id.
    /// </summary>
    public async Task<DuelTowersBotIconsVisualData?> TryLoadVisualData(string iconId, CancellationToken token) =>
        await TryLoadVisualData(token) ? m_iconsVisualData?.GetVisualData(iconId) : null;

    protected override void ReadVisualData(string json) => m_iconsVisualData = DuelTowersBotIconsContainer.Read(json);
}
