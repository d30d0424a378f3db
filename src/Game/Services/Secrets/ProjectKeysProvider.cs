/*
 * Collects the ids of this build from the bound providers and writes them to the log from a debug
 * panel. Each provider adds its entries to one shared dictionary, so a further provider needs only
 * a binding to appear in the output.
 */
using System.ComponentModel;
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Platform;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

/// <summary>Tells under which ids outside services know this build. They are logged: nothing secret belongs here.</summary>
public interface IProjectKeysProvider
{
    void PopulateDictionary(IDictionary<string, string> keysDict);
}

public sealed class ProjectKeysProvider(AdsData adsData) : IProjectKeysProvider
{
    public void PopulateDictionary(IDictionary<string, string> keysDict)
    {
        var isIos = Device.Current.Platform == PlatformKind.Ios;
        keysDict["App ID"] = Device.Current.AppId;
        // Platforms other than iOS get the Android id.
        keysDict["AdMob App ID"] = isIos ? adsData.AdMobIosApplicationId : adsData.AdMobAndroidApplicationId;
        // Elsewhere the key is left out altogether, not logged as empty.
        if (isIos) keysDict["App Store App ID"] = adsData.AppstoreAppId;
    }
}

public sealed class ProjectKeysDebug(IReadOnlyList<IProjectKeysProvider> providers)
{
    [Category("Logs")]
    public void LogProjectKeys()
    {
        // Sorted by key, so the order of the lines does not depend on that of the providers. If
        // two of them set the same key through the indexer, the later one wins.
        var keys = new SortedDictionary<string, string>(StringComparer.InvariantCulture);
        foreach (var provider in providers) provider.PopulateDictionary(keys);
        Log.Info(keys.Count == 0 ? "No project key providers found" : $"Project Keys:\n{string.Concat(keys.Select(key => $"{key.Key}: {key.Value}\n"))}");
    }
}

public sealed class ProjectKeysProviderInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.Bind<IProjectKeysProvider, ProjectKeysProvider>();
        Container.BindDebugPanel<ProjectKeysDebug>();
    }
}
