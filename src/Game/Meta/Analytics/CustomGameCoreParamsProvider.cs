/*
 * Fills in the level, mode, lives and language that go with analytics events. FillParameters reads
 * them anew from the injected providers at each call and keeps nothing between calls, so the
 * values are those of the moment when the event is written.
 */
using Zarnock.Engine.Composition;
using Zarnock.Engine.Platform;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Play;
using Zarnock.Game.Ui.Utilities;

namespace Zarnock.Game.Meta;

/// <summary>Tells with every event where in the levels the player is.</summary>
public sealed class CustomGameCoreParamsProvider : AbstractAnalyticsDefaultParamsProvider
{
    [Inject] readonly ILevelModeInfoProvider m_levelModeInfoProvider = null!;
    [Inject] readonly EnergyController m_energyController = null!;
    [Inject] readonly ICompletedLevelsCountProvider m_completedLevelsCountProvider = null!;
    [Inject] readonly LevelConfigController m_levelConfigController = null!;

    public override void FillParameters(IAnalyticsParamWriter writer)
    {
        // The level being played comes first, then the configured current one. Both may be null,
        // and then the ids below become empty.
        var level = LevelDataProvider.CurrentData ?? m_levelConfigController.GetCurrentConfig();
        var (mode, variant, levelId) = (m_levelModeInfoProvider.GetCurrentLevelModeInfo(), level?.GetCurrentLevelVariant(), level?.GetAnalyticsLevelId() ?? "");
        var language = LanguageUtils.GetCurrentSystemLanguageFromLocalizationLanguage();

        writer.Add("level_bundle", mode.GetBundleName());
        // Counts the level in progress: with 4 completed, this is 5.
        writer.Add("level_number", mode.GetAllCompletedLevelsCount() + 1);
        writer.Add("level_id", levelId);
        // Level "a7" at stage 2 of a complex variant gives "a7_stage2"; a simple variant repeats
        // "a7".
        writer.Add("sublevel_id", levelId == "" || variant is null ? "" : variant.IsComplexLevel() ? $"{levelId}_stage{variant.StageNumber}" : levelId);
        writer.Add("attempts_count", mode.GetAttemptsNumber());
        writer.Add("lives", m_energyController.CurrentEnergyCount);
        writer.Add("localization", language == SystemLanguage.English ? "Default" : language.ToString());
        writer.Add("config_id", mode.GetConfigName());
        writer.Add("debug_mode", "false");
        // Never below 1, so none completed and one completed look the same.
        writer.Add("total_level_number", Math.Max(m_completedLevelsCountProvider.GetCompletedLevelsCount(), 1));
    }
}
