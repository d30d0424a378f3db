/*
 * Answers which duel rules apply now. While storage names a current event, the rules and bot
 * settings come from the settings recorded for that event id, so a remote change doesn't alter a
 * run halfway. Without a run or a record, the live remote config answers. Loader data, visuals and
 * the force-finish settings are read live in either case.
 */
using Newtonsoft.Json;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Duels;

/// <summary>Tells the rules of the duels. A run keeps those with which it began.</summary>
public sealed class DuelTowersDataProvider(
    DuelTowersRemoteConfig config, DuelTowersStorageModel storage, ILevelModeInfoProvider modes, IEventSettingFixation fixation)
{
    public bool IsModuleEnabled => GetRemoteData().IsEnabled;

    public bool IsModuleAvailable =>
        IsModuleEnabled && modes.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount() >= GetRemoteData().LevelToAvailable;

    public DuelTowersLoaderData LoaderData => config.LoaderData;

    public DuelTowersRemoteData GetRemoteData() => GetFixedSettings()?.FixationSettingsData?.RemoteData ?? config.RemoteData;

    public List<DuelTowersBotSettings> GetBotSettingsList() => GetFixedSettings()?.FixationSettingsData?.BotsSettings ?? config.BotSettings;

    /// <summary>For a difficulty that has none, the first.</summary>
    public DuelTowersBotSettings? GetBotSettings(int difficulty) =>
        GetBotSettingsList().Find(settings => settings.Difficulty == difficulty) ?? GetBotSettingsList().FirstOrDefault();

    /// <summary>As it is now: it is there to end a run.</summary>
    public DuelTowersForceFinishEventData GetForceFinishEventData() => config.ForceFinishEventData;

    public DuelTowersAuthorBundleVisualData? GetVisualData(EDuelTowersBundleState state) => config.VisualDataList.Find(data => data.State == state);

    /// <summary>
    /// Parsed on first use and then kept in storage, so later changes to the JSON show only once
    /// CustomData is null again. The recorded JSON goes before the stored one, unless it is blank.
    /// </summary>
    public DuelTowersEventCustomData GetCustomData() =>
        storage.CustomData ??= CreateData(GetFixedSettings()?.CustomData is { } json && !string.IsNullOrWhiteSpace(json) ? json : storage.Data.CustomDataJson);

    /// <summary>What one side gets for all of a level.</summary>
    public int GetMaxScoreForLevel(BaseLevelData level)
    {
        // Words count by length. With 6 hidden letters in words of 5 and 3, 2 points a letter and
        // 10 a word, this is 6 * 2 + 8 * 10 = 92. The bot's own sums reach the same total, and the
        // duel is lost when the bot gets there first.
        var (rules, words) = (GetRemoteData(), level.GetCurrentLevelVariant()!.GetCurrentWordsWithEncryptedCharacters());
        return level.GetEncryptedSymbolsCount() * rules.ScorePerLetter + words.Sum() * rules.ScorePerWord;
    }

    static DuelTowersEventCustomData CreateData(string json)
    {
        // Blank text is an ordinary case and gives the defaults without a report. Only text that
        // fails to parse is reported.
        if (string.IsNullOrWhiteSpace(json)) return new();
        try
        {
            return LevelsJson.Read<DuelTowersEventCustomData>(json);
        }
        catch (JsonException)
        {
            ProjectDebug.SendCrashlytics("Error while parsing DuelTowersEventCustomData. Default custom data will be created");
            return new();
        }
    }

    /// <summary>
    /// Null means that nothing is fixed: no current event, no controller for the category, or no
    /// record for this id. Callers then fall back to live or stored values.
    /// </summary>
    DuelTowersSettingsFixationStorageData? GetFixedSettings() => storage.Data.CurrentEventId == "" ? null
        : fixation.GetEventSettingsFixationController(EEventCategory.DuelTowers)
            ?.GetRecordedSettings<DuelTowersSettingsFixationStorageData>(storage.Data.CurrentEventId);
}
