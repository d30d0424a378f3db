/*
 * Tries its sources in turn until one gives features that can be read. A source that has nothing
 * returns null, which moves the search on to the next. Read and Report turn an empty or unreadable
 * text into a logged error and null, and a download that could be read goes into the cache under
 * the configured version.
 */
using Zarnock.Game.App;

namespace Zarnock.Game.Services;

/// <summary>Finds the best definitions there are: kept ones of this version, downloaded ones, kept ones of any version, those that came with the game.</summary>
sealed class GrowthbookFeaturesProvider(GrowthbookConfig config, GrowthbookCache cache, GrowthbookLoader loader, GrowthbookDeserializer deserializer,
    GrowthbookErrorLogger errors)
{
    readonly CategoryLogger m_logger = MetaLogger.Get(LogCategories.Growthbook);

    /// <returns>Only the first two sources are actual.</returns>
    public async Task<(FeaturesResult? Result, bool IsActual)> GetFeatures(string url, CancellationToken token) =>
        (GetActualVersionCacheFeatures() ?? await GetRemoteFeatures(url, token)) is { } actual
            ? (actual, true)
            : (GetExistVersionCacheFeatures() ?? GetDefaultFeatures(), false);

    FeaturesResult? GetActualVersionCacheFeatures()
    {
        // While the configured version equals the kept one, nothing is downloaded. If it goes from
        // 3 to 4, the kept text no longer matches and the download is tried.
        if (!config.GrowthbookCacheEnabled || !cache.IsValid(config.GrowthbookConfigVersion)) return null;
        m_logger.Log($"Load Growthbook from cache. Cache version is {cache.CacheVersion}");
        return Read(cache.CacheValue, $"Growthbook cache version {cache.CacheVersion}");
    }

    async Task<FeaturesResult?> GetRemoteFeatures(string url, CancellationToken token)
    {
        if (await loader.LoadFeatures(url, token) is not { Length: > 0 } text) return Report($"Growthbook features can't loaded from url {url}'.");
        var result = Read(text, $"Growthbook features loaded from url {url}'");
        // Saved only once it has been parsed, so an unreadable answer can't replace a kept text
        // that works.
        if (result is not null) cache.Save(config.GrowthbookConfigVersion, text);
        return result;
    }

    FeaturesResult? GetExistVersionCacheFeatures()
    {
        if (!config.GrowthbookCacheEnabled || !cache.IsCacheExist) return null;
        m_logger.LogWarning($"Load Growthbook from previous cache version {cache.CacheVersion}");
        return Read(cache.CacheValue, $"Growthbook previous cache version {cache.CacheVersion}");
    }

    FeaturesResult? GetDefaultFeatures() => Read(config.DefaultConfig, "Growthbook default config");

    /// <summary>
    /// A text that makes the parser throw is logged twice: by the deserializer with the reason, and
    /// here with the source.
    /// </summary>
    FeaturesResult? Read(string text, string source) =>
        text == "" ? Report($"{source} is empty.") : deserializer.DeserializeFeatures(text) ?? Report($"{source} contains invalid json value.");

    FeaturesResult? Report(string message)
    {
        errors.LogError(message);
        return null;
    }
}
