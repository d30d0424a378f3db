/*
 * Supplies bundle "0" and the metafile from texts packed with the program, for the chain that the
 * remote settings name. A bundle is first looked for as a copy on the device; only without a
 * usable one is the packed text unpacked and copied there. The metafile is read from the packed
 * text and then held in memory.
 */
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Levels;

/// <summary>Serves the first bundle of the campaign from what came with the program, if the remote settings want that.</summary>
public sealed class PersistentLevelsController(
    PersistentLevelsConfig config, PersistentLevelsRemoteConfig remoteConfig, LevelsLoaderRemoteConfig loaderConfig, LocalizationStorageModel localizationStorageModel)
{
    const string FirstBundle = "0";

    BundleLevelMetaData? m_bundleLevelMetaData;

    PersistentLevelsData? Chain => config.PersistentLevelsData.Find(chain => chain.ChainId == remoteConfig.LevelsChainId);

    /// <summary>
    /// Says only that packed levels are wanted and some chain exists. The named chain may still be
    /// missing or lack the current language, and then TryGetPersistentLevels answers with a
    /// failure.
    /// </summary>
    public bool HasPersistentLevels(string bundleId = FirstBundle) =>
        remoteConfig.UseLocalLevels && config.PersistentLevelsData.Count > 0 && bundleId == FirstBundle;

    /// <summary>
    /// Looks for the file alone; whether it can be read shows only in LoadBundle.
    /// </summary>
    public bool IsPersistentLevelsExists(string bundleId) => File.Exists(GetLocalLevelsPath(bundleId));

    /// <summary>The levels as JSON; empty when there is no copy that can be read. One that can't be is deleted.</summary>
    public string LoadBundle(string bundleId)
    {
        var path = GetLocalLevelsPath(bundleId);
        return File.Exists(path) ? LevelFile.Read(path, LevelsJson.ReadBundle) : "";
    }

    /// <summary>The levels that came with the program; a copy is kept beside the fetched ones.</summary>
    public LevelLoaderRequestResultData TryGetPersistentLevels(string bundleId)
    {
        if (!HasPersistentLevels(bundleId)) return new(ELevelLoaderResult.Failure);
        if (LoadBundle(bundleId) is { Length: > 0 } known) return new(ELevelLoaderResult.Success, known);

        var asset = Chain?.LevelsData.Find(data => data.Language.ToString() == localizationStorageModel.LevelsLanguage)?.LevelsAsset;
        // Unpacking comes before copying, so a text that can't be unpacked never reaches the
        // device.
        if (asset is null || Resources.Load<string>(asset) is not { } content || Decode(content) is not { } levels) return new(ELevelLoaderResult.Failure);
        // The scrambled text is written, not the unpacked levels, since LoadBundle expects to
        // unpack it. If writing fails, the levels are still returned.
        if (LevelFile.Write(GetLocalLevelsPath(bundleId), content) is { Length: > 0 } error) Log.Warning($"The first levels can't be copied: {error}");
        return new(ELevelLoaderResult.Success, levels);
    }

    public BundleLevelMetaData? GetPersistentMetafile()
    {
        if (m_bundleLevelMetaData is not null) return m_bundleLevelMetaData;
        if (Chain is not { } chain || Resources.Load<string>(chain.Metafile) is not { } content || Decode(content) is not { } text) return null;
        try
        {
            // Only a success is remembered; after a failure the next call tries again.
            return m_bundleLevelMetaData = LevelsJson.Read<BundleLevelMetaData>(text);
        }
        catch (JsonException e)
        {
            Log.Error($"The metafile of the levels \"{chain.ChainId}\" can't be read: {e.Message}");
            return null;
        }
    }

    /// <summary>
    /// Version, chain and language are all in the path, so a change of one leads to another file,
    /// such as "0.1.0/default/English/0.txt".
    /// </summary>
    string GetLocalLevelsPath(string bundleId) => Folders.PathInside(
        Path.Combine(Folders.Persistent, "remoteLevels", "persistentLevels"),
        $"{loaderConfig.LevelsLoaderCurrentVersion}/{remoteConfig.LevelsChainId}/{localizationStorageModel.LevelsLanguage}/{bundleId}.txt");

    static string? Decode(string content)
    {
        try
        {
            return VelkLiteProcessor.DecryptCompress(content);
        }
        catch (Exception e) when (e is FormatException or InvalidDataException)
        {
            Log.Error($"Levels that came with the program can't be read: {e.Message}");
            return null;
        }
    }
}
