/*
 * Gets the secret level from the server or, failing that, from DailyTaskLocalLevelsLoader, and
 * holds it in memory for play. TryLoadNextBundle fetches it ahead of time once the last tier is
 * reached, and DailyTaskLevelConfigController asks for it when the level's configuration is
 * wanted. Both go through TryLoadBundle, where a new level ends in Use, which stores it with its
 * language. GetLevelData hands out that level or looks for one on the device.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Platform;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Features.DailyTasks;

/// <summary>Has the day's secret level ready: that of the server, which is fetched during the last tier, or else one that came with the program.</summary>
public sealed class DailyTaskRemoteEventLevelsLoader : BaseRemoteLevelsLoader
{
    /// <summary>
    /// The tasks that are done when the last tier begins: 3 tiers of 3 tasks would give 2 * 3 = 6.
    /// </summary>
    const int TasksBeforeLastTier = (DailyTaskProvider.MaxTier - 1) * DailyTaskProvider.TasksPerTier;

    [Inject] readonly IDailyTaskModule m_module = null!;
    [Inject] readonly DailyTaskLocalLevelsLoader m_localLoader = null!;
    [Inject] readonly DailyTaskProvider m_provider = null!;
    [Inject] readonly DailyTaskStorageModel m_storageModel = null!;

    readonly SignalBus m_signalBus;
    readonly DailyTaskLevelLoaderPathCreator m_pathCreator;
    EndlessLevelData? m_currentLevelData;
    SystemLanguage m_currentLanguage;
    Task? m_preload;

    public DailyTaskRemoteEventLevelsLoader(SignalBus signalBus, LevelsLoaderController levelsLoaderController, DailyTaskLevelLoaderPathCreator pathCreator)
        : base(signalBus, levelsLoaderController)
    {
        (m_signalBus, m_pathCreator) = (signalBus, pathCreator);
        levelsLoaderController.Init(pathCreator, LevelsJson.Read<LevelVariant>);
    }

    public override ELevelMode LevelMode => ELevelMode.DailyTask;
    public override int Order => 0;

    /// <summary>The level in hand is that of this day and this language.</summary>
    public bool IsBundleCached => m_currentLevelData?.GetLevelId() == BundleId && m_currentLanguage == Language;
    public bool IsBundleLoaded => IsBundleCached || LevelsLoaderController.IsBundleLoaded(BundleId);
    public bool IsLocalBundleUsed => m_storageModel.Data.LocalLevelId != "";

    static SystemLanguage Language => LanguageUtils.GetCurrentSystemLanguageFromLocalizationLanguage();
    string BundleId => m_module.GetBonusLevelId();

    public override string GetBundleAnalyticsName() => m_pathCreator.GetAnalyticsFileName("");

    public override void PostLoadInit()
    {
        m_signalBus.Subscribe<DailyTaskCompletedSignal>(TryLoadNextBundle);
        m_signalBus.Subscribe<LevelCompletedSignal>(TryLoadNextBundle);
        // Called once without a signal, for tasks that were completed before this listened.
        TryLoadNextBundle();
    }

    /// <summary>The level that is played. It stays the same over midnight, until the next one is asked for.</summary>
    public EndlessLevelData? GetLevelData()
    {
        // The downloaded copy is looked for only while no level is in memory, and the local loader
        // comes last.
        if (m_currentLevelData is null && LevelsLoaderController.TryGetLevelsBundleFromLocalDirectory(BundleId, out var text)) Use(Parse(text));
        return m_currentLevelData ?? m_localLoader.LoadLocalLevel(BundleId);
    }

    /// <summary>
    /// A level already in hand for this day and language answers true without a request.
    /// </summary>
    public async Task<bool> TryLoadBundle(string loadTrigger, CancellationToken token = default) =>
        IsBundleCached || await TryLoadSpecificBundle(BundleId, IsLocalBundleUsed, loadTrigger, token);

    public async Task<bool> TryLoadSpecificBundle(string bundleId, bool isLocal, string loadTrigger = "auto", CancellationToken token = default)
    {
        // A local level skips the request and counts as a failure, so the next line turns to the
        // local loader, just as after a failed download.
        var answer = isLocal ? new(ELevelLoaderResult.Failure) : await LevelsLoaderController.RequestBundle(bundleId, loadTrigger, token);
        var level = (answer.Result == ELevelLoaderResult.Success ? Parse(answer.LevelsData) : null) ?? m_localLoader.LoadLocalLevel(bundleId);
        if (level is null) return false;
        // Stored before OnLevelsLoaded, so that whatever it sets off finds the new level. When no
        // level was found the method has already left, and the one in memory stays.
        Use(level);
        OnLevelsLoaded();
        return true;
    }

    static EndlessLevelData Parse(string text) => new() { LevelVariant = LevelsJson.Read<LevelVariant>(text) };

    /// <summary>
    /// Written together, because IsBundleCached compares both: after a change of language the level
    /// no longer counts as cached.
    /// </summary>
    void Use(EndlessLevelData? level) => (m_currentLevelData, m_currentLanguage) = (level, Language);

    void TryLoadNextBundle()
    {
        // A preload that is still running blocks a second one. One that has ended, even in
        // failure, does not, so a later signal can try again.
        if (m_preload is { IsCompleted: false } || m_module.IsDailyCompleted || m_module.NeedResetTasks) return;
        if (m_provider.GetCurrentCompletedTaskCount() >= TasksBeforeLastTier && !IsBundleLoaded) (m_preload = TryLoadBundle("auto")).Forget();
    }
}

public sealed class DailyTaskLevelConfigController(DailyTaskRemoteEventLevelsLoader loader) : ILevelConfigController
{
    public BaseLevelData? GetCurrentGameLevelConfig() => loader.GetLevelData();

    /// <summary>
    /// Null means that neither the server nor the local levels had one to give.
    /// </summary>
    public async Task<BaseLevelData?> GetCurrentGameLevelConfig(CancellationToken token) => await loader.TryLoadBundle("auto", token) ? loader.GetLevelData() : null;
}
