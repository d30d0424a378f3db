using System.Text;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

/// <summary>
/// The levels of the endless campaign: those of a promotion while there are any, else fetched ones, or for the first bundle those that came with
/// the program.
/// </summary>
public sealed class EndlessRemoteLevelsLoader : ChainBaseRemoteLevelsLoader
{
    const string PromoFile = "levels";

    /// <summary>Where in the chain the levels of a promotion take the places of others. It belongs to their file, which stays on this computer too.</summary>
    const string PromoStartKey = "promo_levels_start";

    readonly EndlessStorageModel m_endlessStorageModel;
    readonly EndlessLevelLoaderPathCreator m_endlessLevelLoaderPathCreator;
    readonly PersistentLevelsController m_persistentLevelsController;
    readonly SaveLevelsController m_saveLevelsController;
    List<EndlessLevelData> m_promoLevels = [];
    (string Path, DateTime WriteTimeUtc) m_cachedPromo;

    public EndlessRemoteLevelsLoader(
        SignalBus signalBus, LevelsLoaderController levelsLoaderController, EndlessStorageModel endlessStorageModel,
        EndlessLevelLoaderPathCreator endlessLevelLoaderPathCreator, PersistentLevelsController persistentLevelsController,
        SaveLevelsController saveLevelsController)
        : base(signalBus, levelsLoaderController)
    {
        m_endlessStorageModel = endlessStorageModel;
        m_endlessLevelLoaderPathCreator = endlessLevelLoaderPathCreator;
        m_persistentLevelsController = persistentLevelsController;
        m_saveLevelsController = saveLevelsController;
        levelsLoaderController.Init(endlessLevelLoaderPathCreator);
    }

    public override ELevelMode LevelMode => ELevelMode.Endless;
    public override int GetCurrentLevelIndex() => m_endlessStorageModel.Data.CurrentLevelPointer.Value;
    public override string GetBundleAnalyticsName() => m_endlessLevelLoaderPathCreator.GetAnalyticsFileName(GetCurrentBundleId());

    bool UsesPersistentLevels => m_persistentLevelsController.HasPersistentLevels(GetCurrentBundleId());

    public override async Task<BundleLevelMetaData?> RequestMetafile()
    {
        var usesPersistentLevels = UsesPersistentLevels;
        return await base.RequestMetafile() ?? (usesPersistentLevels ? m_persistentLevelsController.GetPersistentMetafile() : null);
    }

    public override async Task<bool> TryLoadBundle(string loadTrigger, CancellationToken token = default)
    {
        var bundleId = GetCurrentBundleId();
        var isLoaded = await RequestBundle(bundleId, loadTrigger, token);
        token.ThrowIfCancellationRequested();
        return isLoaded || TryGetPersistentLevels(bundleId) && IsBundleLoaded();
    }

    public override EndlessLevelData? GetLevelData()
    {
        if (IsPromoBundleLoaded()) return GetPromoBundle();
        if (UsesPersistentLevels && NeedsBundle() && m_persistentLevelsController.LoadBundle(GetCurrentBundleId()) is { Length: > 0 } levels)
            UseBundle(ParseOrReport(levels));
        return base.GetLevelData();
    }

    /// <summary>Levels that came with a promotion are there, and the player is not past them.</summary>
    public bool IsPromoBundleLoaded()
    {
        if (m_endlessLevelLoaderPathCreator.FindPromo(PromoFile) is not { } path)
        {
            InvalidatePromoLevelsCache();
            return false;
        }
        var promo = (path, File.GetLastWriteTimeUtc(path));
        if (m_cachedPromo != promo)
        {
            m_promoLevels = ParseOrReport(LevelsLoaderController.LoadBundleByPath(path, isEncrypted: false));
            m_cachedPromo = promo;
        }
        return GetPromoBundle() is not null;
    }

    public EndlessLevelData? GetPromoBundle() =>
        GetCurrentLevelIndex() - Preferences.GetInt(PromoStartKey) is >= 0 and var index ? m_promoLevels.ElementAtOrDefault(index) : null;

    /// <summary>
    /// They take the place of those of an earlier promotion, and begin with the player's next level, so that they bring everybody something. One that was
    /// begun comes first: its letters would never be seen again.
    /// </summary>
    /// <param name="levels">As the service gives them out.</param>
    public void InstallPromoLevels(string levels)
    {
        var isBegun = GetLevelData()?.GetLevelId() is { } next && (LevelDataProvider.CurrentData?.GetLevelId() == next || m_saveLevelsController.IsExistSaveLevelData(next));
        SafeFile.Write(m_endlessLevelLoaderPathCreator.GetPromoPath(PromoFile), Encoding.UTF8.GetBytes(levels));
        Preferences.SetInt(PromoStartKey, GetCurrentLevelIndex() + (isBegun ? 1 : 0));
        InvalidatePromoLevelsCache();
    }

    void InvalidatePromoLevelsCache()
    {
        m_promoLevels = [];
        m_cachedPromo = default;
    }

    bool TryGetPersistentLevels(string bundleId)
    {
        var answer = m_persistentLevelsController.TryGetPersistentLevels(bundleId);
        if (answer.Result != ELevelLoaderResult.Success) return false;
        CacheLevelData(bundleId, ParseOrReport(answer.LevelsData));
        return true;
    }
}
