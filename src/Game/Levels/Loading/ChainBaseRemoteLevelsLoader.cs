using System.Globalization;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Levels;

/// <summary>
/// Levels that are played one after another, from 0 on. Ten make a bundle; the levels of the current bundle are kept, and the next bundle is
/// fetched in good time.
/// </summary>
public abstract class ChainBaseRemoteLevelsLoader(SignalBus signalBus, LevelsLoaderController levelsLoaderController)
    : BaseRemoteLevelsLoader(signalBus, levelsLoaderController)
{
    const int NextBundlePosition = 5;
    const string AutoTrigger = "auto";

    readonly List<EndlessLevelData> m_cachedLevelsData = [];

    /// <summary>Where they came from: another language, or another book, has other levels in a bundle of the same number.</summary>
    string m_cachedPath = "";

    public override int Order => 0;
    public override void PostLoadInit() { }

    public abstract int GetCurrentLevelIndex();
    public virtual int GetLevelsCountPerBundle() => 10;
    public virtual int GetCurrentBundleIndex() => (int)Math.Floor((double)GetCurrentLevelIndex() / GetLevelsCountPerBundle());

    /// <summary>A bundle may be there, and end before the current level.</summary>
    public virtual bool IsBundleLoaded() => GetLevelData() is not null;

    public virtual Task<BundleLevelMetaData?> RequestMetafile() => LevelsLoaderController.RequestMetafile();

    /// <summary>Gets the bundle of the current level, from wherever it can be had.</summary>
    public abstract Task<bool> TryLoadBundle(string loadTrigger, CancellationToken token = default);

    /// <summary>The current level. Null when its bundle is not on the device, or holds fewer levels.</summary>
    public virtual EndlessLevelData? GetLevelData()
    {
        if (NeedsBundle())
            UseBundle(LevelsLoaderController.TryGetLevelsBundleFromLocalDirectory(GetCurrentBundleId(), out var text) ? ParseOrReport(text) : []);
        return GetCachedLevel();
    }

    /// <summary>Once the player is half-way through a bundle, the next one is fetched in the background.</summary>
    public virtual void TryLoadNextBundle()
    {
        if (GetCurrentLevelIndex() % GetLevelsCountPerBundle() >= NextBundlePosition)
            LevelsLoaderController.RequestBundleFromRemoteDirectory(ToId(GetCurrentBundleIndex() + 1), AutoTrigger);
    }

    /// <summary>All levels of this bundle and the next that are on the device, as objects of their own.</summary>
    public List<BaseLevelData> GetAllLoadedLevelsList()
    {
        var levels = new List<BaseLevelData>();
        for (var bundle = GetCurrentBundleIndex(); bundle <= GetCurrentBundleIndex() + 1; bundle++)
            if (LevelsLoaderController.TryGetLevelsBundleFromLocalDirectory(ToId(bundle), out var text)) levels.AddRange(ParseOrReport(text));
        return levels;
    }

    /// <summary>Those that the player has not passed. A row of levels doesn't write down which it has passed: they are those before the current one.</summary>
    public IEnumerable<BaseLevelData> GetLevelsAhead() => GetAllLoadedLevelsList().Skip(GetCurrentLevelIndex() % GetLevelsCountPerBundle());

    protected string GetCurrentBundleId() => ToId(GetCurrentBundleIndex());

    string CurrentPath => LevelsLoaderController.GetLocalPath(GetCurrentBundleId());

    /// <summary>False after any failure, being cancelled included; the levels that are there stay.</summary>
    protected async Task<bool> RequestBundle(string bundleId, string loadTrigger, CancellationToken token)
    {
        try
        {
            var answer = await LevelsLoaderController.RequestBundle(bundleId, loadTrigger, token);
            if (answer.Result != ELevelLoaderResult.Success) return false;
            CacheLevelData(bundleId, Parse(answer.LevelsData));
            if (bundleId != GetCurrentBundleId() || GetCachedLevel() is not null) return true;
            // No error where the levels end. It would stand in the way of a whole one for good.
            Log.Warning($"The bundle {GetBundleAnalyticsName()} lacks the level {GetCurrentLevelIndex() + 1}.");
            LevelsLoaderController.DeleteBundle(bundleId);
            return false;
        }
        catch (Exception e)
        {
            if (e is not OperationCanceledException) Log.Exception(e);
            return false;
        }
    }

    /// <summary>Makes levels that have just come those of the current bundle, and tells of them.</summary>
    protected void CacheLevelData(string bundleId, List<EndlessLevelData> levels)
    {
        // The player may have moved on while they were on their way.
        if (bundleId == GetCurrentBundleId()) UseBundle(levels);
        OnLevelsLoaded();
    }

    /// <summary>The levels that are kept belong to another bundle, or there are none.</summary>
    protected bool NeedsBundle() => CurrentPath != m_cachedPath || m_cachedLevelsData.Count == 0;

    protected void UseBundle(List<EndlessLevelData> levels)
    {
        m_cachedPath = CurrentPath;
        m_cachedLevelsData.Clear();
        m_cachedLevelsData.AddRange(levels);
    }

    protected EndlessLevelData? GetCachedLevel() =>
        GetCurrentLevelIndex() is >= 0 and var index ? m_cachedLevelsData.ElementAtOrDefault(index % GetLevelsCountPerBundle()) : null;

    /// <exception cref="JsonException">The text is no list of levels.</exception>
    protected static List<EndlessLevelData> Parse(string text) =>
        [.. LevelsJson.ReadBundle(text).Select(variant => new EndlessLevelData { LevelVariant = variant })];

    protected static List<EndlessLevelData> ParseOrReport(string text)
    {
        if (text == "") return [];
        try
        {
            return Parse(text);
        }
        catch (JsonException e)
        {
            Log.Error($"A bundle holds no levels: {e.Message}");
            return [];
        }
    }

    static string ToId(int bundleIndex) => bundleIndex.ToString(CultureInfo.InvariantCulture);
}
