using Newtonsoft.Json;
using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Flow;

/// <summary>Fetches the file of a month and reads it into the settings. Months go by their file keys here.</summary>
public sealed class MonthlyRemoteLevelsLoader : BaseRemoteLevelsLoader
{
    readonly MonthlyEventLevelLoaderPathCreator m_pathCreator;
    readonly MonthlyEventLevelsConfig m_config;
    string m_currentBundleId = "";

    public MonthlyRemoteLevelsLoader(
        SignalBus signalBus, LevelsLoaderController levelsLoaderController, MonthlyEventLevelLoaderPathCreator pathCreator, MonthlyEventLevelsConfig config)
        : base(signalBus, levelsLoaderController)
    {
        (m_pathCreator, m_config) = (pathCreator, config);
        levelsLoaderController.Init(pathCreator, Read);
    }

    public override ELevelMode LevelMode => ELevelMode.MonthlyEvent;
    public override int Order => 0;

    public override string GetBundleAnalyticsName() => GetBundleAnalyticsName(m_currentBundleId);

    public string GetBundleAnalyticsName(string bundleId) => m_pathCreator.GetAnalyticsFileName(bundleId);

    public override void PostLoadInit() { }

    public bool IsBundleLoaded(string bundleId) => LevelsLoaderController.IsBundleLoaded(bundleId);

    /// <summary>Null when it is not on the device.</summary>
    public MonthlyEventBundle? LoadBundleFromLocalDirectory(string bundleId)
    {
        m_currentBundleId = bundleId;
        return LevelsLoaderController.TryGetLevelsBundleFromLocalDirectory(bundleId, out var text) ? CacheLevelData(bundleId, text) : null;
    }

    /// <summary>From the device, or else from the server; null when neither has it.</summary>
    public async Task<MonthlyEventBundle?> RequestBundle(string bundleId, string loadTrigger)
    {
        m_currentBundleId = bundleId;
        var answer = await LevelsLoaderController.RequestBundle(bundleId, loadTrigger);
        return answer is (ELevelLoaderResult.Success, var text) ? CacheLevelData(bundleId, text) : null;
    }

    /// <summary>A month that was read already, and in the player's language.</summary>
    public bool TryGetCachedBundle(string bundleId, out MonthlyEventBundle? bundle)
    {
        var language = LanguageUtils.GetCurrentSystemLanguageFromLocalizationLanguage();
        bundle = m_config.Bundles.Find(known => known.BundleFileName == bundleId && known.ContainsLanguage(language));
        return bundle is not null;
    }

    /// <exception cref="JsonException">It is no month that can be played.</exception>
    internal static MonthlyEventBundle Read(string text)
    {
        var bundle = LevelsJson.Read<MonthlyEventBundle>(text);
        if (!Enum.IsDefined(bundle.Month) || bundle.Year is < 1 or > 9999) throw new JsonSerializationException("There is no such month.");
        LevelsJson.NotEmpty(bundle.Levels);
        return bundle;
    }

    MonthlyEventBundle CacheLevelData(string bundleId, string text)
    {
        var bundle = Read(text);
        bundle.BundleFileName = bundleId;
        m_config.AddBundle(bundle);
        return bundle;
    }
}
