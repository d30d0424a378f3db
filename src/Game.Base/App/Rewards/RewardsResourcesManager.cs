using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

/// <summary>
/// Kept for its name: <c>RewardModuleConfig</c> and <c>RewardLook</c> tell how rewards look.
/// How rewards look, by their ids: a part of the game adds its catalogue under a path of its own while it is there.
/// </summary>
public sealed class RewardsResourcesManager(AssetsProvider assetsProvider)
{
    readonly OrderedDictionary<string, RewardsResources> m_catalogues = [];

    IEnumerable<RewardResourcesData> All => m_catalogues.Values.SelectMany(catalogue => catalogue.Entries);

    /// <summary>Does nothing when the path is taken.</summary>
    public void AddRewardsResources(string path, RewardsResources catalogue) => m_catalogues.TryAdd(path, catalogue);

    public bool RemoveRewardsResources(string path) => m_catalogues.Remove(path);

    public Sprite? GetItemIconSprite(string itemId) => Find(itemId)?.RewardIconSprite;

    public Sprite? GetItemSmallIconSprite(string itemId) => Find(itemId) is { } found ? found.RewardSmallIconSprite ?? found.RewardIconSprite : null;

    public RewardConfig? GetGiftConfig(string itemId) => Find(itemId)?.RewardConfig;
    public T? GetGiftConfig<T>(string itemId) where T : RewardConfig => GetGiftConfig(itemId) as T;

    public IEnumerable<T> GetGiftConfigs<T>() where T : RewardConfig => All.Select(data => data.RewardConfig).OfType<T>();

    /// <summary>What stands for an item in the world.</summary>
    public AssetHandle<ITemplate> GetItemModelTemplate(string itemId) => assetsProvider.LoadByName<ITemplate>(GetItemModelTemplatePath(itemId));

    /// <summary>What stands for an item on a screen.</summary>
    public AssetHandle<ITemplate> GetItemModelForUITemplate(string itemId) => assetsProvider.LoadByName<ITemplate>(GetItemModelForUITemplatePath(itemId));

    public static string GetItemModelTemplatePath(string itemId) => string.IsNullOrWhiteSpace(itemId) ? "" : $"Models/{itemId}";

    /// <summary>All amounts of coins look the same.</summary>
    public static string GetItemModelForUITemplatePath(string itemId) =>
        string.IsNullOrWhiteSpace(itemId) ? "" : $"Gifts/ui_{(itemId.StartsWith("coin", StringComparison.Ordinal) ? "Coins" : itemId)}";

    RewardResourcesData? Find(string itemId) => string.IsNullOrWhiteSpace(itemId) ? null : All.FirstOrDefault(data => data.RewardConfig.Id == itemId);
}
