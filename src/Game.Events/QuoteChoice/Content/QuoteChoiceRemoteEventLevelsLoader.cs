using R3;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Fetches the one file that has all sayings of the event, and finds the level on which the reels have stopped.</summary>
public sealed class QuoteChoiceRemoteEventLevelsLoader : BaseRemoteLevelsLoader, ISingleBundleLevelsLoader
{
    public const string BundleId = "quote_choice_bundle";

    [Inject] readonly QuoteChoiceLifetimeController m_lifetime = null!;
    [Inject] readonly QuoteChoiceStorageModel m_storage = null!;
    [Inject] readonly QuoteChoiceEventBundleProvider m_bundles = null!;

    readonly QuoteChoiceLevelLoaderPathCreator m_paths;
    IDisposable? m_activity;

    public QuoteChoiceRemoteEventLevelsLoader(SignalBus signals, LevelsLoaderController loader, QuoteChoiceLevelLoaderPathCreator paths)
        : base(signals, loader) => loader.Init(m_paths = paths, Read);

    public override ELevelMode LevelMode => ELevelMode.QuoteChoice;
    public override int Order => 0;

    bool HasThemes => m_bundles.GetAllBundles().Count > 0;

    public override string GetBundleAnalyticsName() => m_paths.GetAnalyticsFileName(BundleId);

    public override void PostLoadInit() => m_activity ??= m_lifetime.IsEventActiveReactive.Subscribe(isActive =>
    {
        if (isActive && !IsBundleLoaded()) TryLoadBundle("auto").Forget();
    });

    public override void LateDispose() => m_activity?.Dispose();

    /// <summary>Reads the file, if it is on the device.</summary>
    public bool IsBundleLoaded()
    {
        if (!HasThemes && LevelsLoaderController.TryGetLevelsBundleFromLocalDirectory(BundleId, out var json)) CacheLevelData(json);
        return HasThemes;
    }

    public async Task<bool> TryLoadBundle(string loadTrigger, CancellationToken token = default)
    {
        var answer = await LevelsLoaderController.RequestBundle(BundleId, loadTrigger, token);
        if (answer.Result != ELevelLoaderResult.Success) return false;

        CacheLevelData(answer.LevelsData);
        OnLevelsLoaded();
        return true;
    }

    public void ClearCachedBundle() => m_bundles.SetCurrentBundles([]);

    public void RemoveCurrentBundle()
    {
        PellorFileSystemUtils.TryDeleteDirectory(m_paths.GetLocalFolderPath());
        ClearCachedBundle();
    }

    /// <summary>No other level stands in for one that the theme lacks.</summary>
    public QuoteChoiceLevelData? GetLevelData() => m_storage.CurrentLevelData is { IsEmpty: false } drawn
        ? m_bundles.GetBundle(drawn.BundleId)?.Levels.Find(level => (level.Mood, level.Length) == (drawn.Mood, drawn.Length))
        : null;

    public async Task<QuoteChoiceLevelData?> RequestLevelData(CancellationToken token)
    {
        if (!HasThemes) await TryLoadBundle(BundleId, token);
        return GetLevelData();
    }

    /// <summary>The themes that have sayings.</summary>
    static List<QuoteChoiceEventBundle> Read(string json) => LevelsJson.NotEmpty(LevelsJson.Read<List<QuoteChoiceEventBundle>>(json).FindAll(theme => theme.Levels.Count > 0));

    void CacheLevelData(string json) => m_bundles.SetCurrentBundles(Read(json));
}
