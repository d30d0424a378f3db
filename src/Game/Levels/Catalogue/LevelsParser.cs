using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

/// <summary>Reads the main catalogue when the game begins. Without one, levels come from the bundles of their modes alone.</summary>
public sealed class LevelsParser(LevelsConfig levelsConfig, LevelsBundleProvider levelsBundleProvider, LevelsRemoteConfig levelsRemoteConfig,
    RemoteLevelsBundleProvider remoteLevelsBundleProvider)
{
    /// <param name="isRemote">The levels are fetched; otherwise the settings list them.</param>
    public void ParseLevels(bool isRemote)
    {
        if (isRemote) ParseRemoteLevels();
        else levelsBundleProvider.Init(levelsConfig.Bundles);
    }

    void ParseRemoteLevels()
    {
        try
        {
            if (levelsRemoteConfig.LevelsList is not { Length: > 0 } text) return;
            var bundles = LevelsJson.Read<List<RemoteLevelsBundle>>(text);
            if (!bundles.Exists(bundle => bundle.BundleId == LevelsData.DefaultLevelsBundle))
                throw new InvalidDataException($"Bundles do not contain id \"{LevelsData.DefaultLevelsBundle}\"");
            remoteLevelsBundleProvider.Init(bundles);
        }
        catch (Exception e) when (e is JsonException or InvalidDataException or FormatException or InvalidOperationException)
        {
            Log.Exception(e);
        }
    }
}
