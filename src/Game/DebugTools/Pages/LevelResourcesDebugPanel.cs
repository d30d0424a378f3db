/*
 * Checks that the sublevels named by the levels bundle have an address and that the asset catalog
 * knows it, then logs the faults together or a success message. In Remote mode it logs an error
 * and checks nothing.
 */
using System.ComponentModel;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;

namespace Zarnock.Game.DebugTools;

public sealed class LevelResourcesDebugPanel(GameCoreConfig gameCoreConfig, LevelsBundleProvider levelsBundleProvider, LevelsConfigAddressable assets)
{
    /// <summary>Logs the parts of levels that the settings name, and that could not be loaded.</summary>
    [Category("Game")]
    public void CheckLevelsResources()
    {
        if (gameCoreConfig.GameCoreMode == GameCoreMode.Remote)
        {
            Log.Error("Error, this feature available only on Base GameCore mode!");
            return;
        }
        // FindFault returns null for a sound id and OfType drops the nulls. An id that two levels
        // share is reported twice.
        var errors = levelsBundleProvider.Levels.SelectMany(level => level.SubLevels).Select(FindFault).OfType<string>().ToList();
        if (errors.Count == 0) Log.Info("<color=#00ff00>levels_config is GOOD!</color>");
        else Log.Error($"ERROR: CheckLevelsResources: errorLevels=<color=#ffff00>[{string.Join(", ", errors)}]</color>");
    }

    string? FindFault(string id) =>
        !assets.Levels.TryGetValue(id, out var address) ? $"{id}[ec:levels does not contain this sublevel!]"
        : !AssetCatalog.Has<object>(address) ? $"{id}[ec:RuntimeKey Is not Valid]"
        : null;
}
