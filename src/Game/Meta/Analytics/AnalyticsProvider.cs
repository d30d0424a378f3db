/*
 * Turns game moments into analytics events. The public methods gather name and value pairs from
 * small helpers, Merge makes one dictionary of them, and IAnalytics sends it. Reports of defeats
 * and some server content events can be stored first: CacheEvent adds the default parameters at
 * that moment, TakeFail fetches a stored defeat, and PostLoadInit sends what is left at the next
 * start. Most helpers read the current level and mode when called, so an event must be sent while
 * its level is still the current one.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.Analytics;
using Zarnock.Game.App;
using Zarnock.Game.Board;
using Zarnock.Game.Flow;
using Zarnock.Game.Levels;
using Zarnock.Game.Play;
using Zarnock.Game.Services;
using Parameters = System.Collections.Generic.Dictionary<string, object?>;

namespace Zarnock.Game.Meta;

/// <summary>
/// Reports what happens in the game: levels, items, offers. The event of a lost level is put together at once, but goes out only when the
/// player gives it up; if the game ends before, at the next start.
/// </summary>
public sealed class AnalyticsProvider : IPreLoadInit, IServerContentAnalytics
{
    /// <summary>
    /// These names are also the keys under which the reports are stored, so caching, taking and
    /// clearing must use the same one.
    /// </summary>
    const string FailLevel = "game_fail_level", FailPictureLevel = "game_fail_picture_level", FailStage = "game_fail_stage";

    /// <summary>What is kept ready until the player has decided about a lost level.</summary>
    internal static readonly string[] DefeatReports = [FailLevel, FailPictureLevel, FailStage];

    /// <summary>From here on, words that are given whole don't count.</summary>
    const int LongLevelNumber = 3;

    [Inject] readonly IAnalytics m_analytics = null!;
    [Inject] readonly LevelConfigController m_levelConfigController = null!;
    [Inject] readonly LevelModeProvider m_levelModeProvider = null!;
    [Inject] readonly AnalyticsStorageModel m_analyticsStorageModel = null!;
    [Inject] readonly SaveLevelsController m_saveLevelsController = null!;
    [Inject] readonly EndGameProcessorsContainer m_endGameProcessorsContainer = null!;
    [Inject] readonly ILevelModeInfoProvider m_levelModeInfoProvider = null!;
    [Inject] readonly IDeviceBlacklistService m_deviceBlacklistService = null!;
    [Inject] readonly IAnalyticsEventParametersProvider[] m_analyticsEventParametersProviders = [];
    [Inject] readonly LevelRecords m_levelRecords = null!;
    [Inject] readonly MasterMindProvider m_masterMindProvider = null!;
    /// <summary>
    /// May be unbound; used_moves is then reported as 0.
    /// </summary>
    [Inject(Optional = true)] readonly ILevelParametersProvider? m_levelParametersProvider = null;
    /// <summary>
    /// May be unbound; is_dynamic_selection is then reported as false.
    /// </summary>
    [Inject(Optional = true)] readonly AbstractAdConfig? m_adConfig = null;
    [Inject] readonly DefaultParamsProviderRegistry m_defaultParamsProviderRegistry = null!;
    [Inject] readonly AdValueActualEvent m_adValueActualEvent = null!;

    /// <summary>A lost level's save goes before its life is spent.</summary>
    (string LevelId, int Count) m_mistakes = ("", 0);

    public int Order => -5;

    ILevelModeInfo ModeInfo => m_levelModeInfoProvider.GetCurrentLevelModeInfo();
    /// <summary>
    /// CurrentData goes first, and the config's current level serves when there is none. The result
    /// can still be null, which the helpers below answer with 0, an empty text or stage 1.
    /// </summary>
    BaseLevelData? CurrentLevel => LevelDataProvider.CurrentData ?? m_levelConfigController.GetCurrentConfig();
    LevelVariant? CurrentVariant => CurrentLevel?.GetCurrentLevelVariant();

    /// <summary>Sends what was left from the last run. Lost levels among it were given up by leaving the game.</summary>
    public void PostLoadInit()
    {
        var cached = m_analyticsStorageModel.Data.AnalyticsCachedEventsDataList;
        if (cached.Count == 0) return;
        // The events of all names are copied into one array, so the loop doesn't depend on the
        // stored lists staying unchanged while it sends.
        foreach (var data in cached.Values.SelectMany(events => events).ToArray())
        {
            // The default parameters were merged in when the event was stored. Adding them now
            // would describe this start instead of that moment.
            m_analytics.CustomEvent(data.EventName, data.Parameters, trackDefaultParams: false);
            // The level can only be forgotten if the stored parameters hold a level_id. A stage
            // report doesn't lead to this, whatever it holds.
            if (data.EventName is FailLevel or FailPictureLevel && data.Parameters.GetValueOrDefault("level_id") is { } levelId) m_levelRecords.Forget(levelId.ToString()!);
        }
        cached.Clear();
        m_analyticsStorageModel.Save();
    }

    public void CustomEvent(string eventName, Parameters? parameters = null, bool trackDefaultParams = true) =>
        m_analytics.CustomEvent(eventName, parameters, trackDefaultParams: trackDefaultParams);

    /// <summary>
    /// The stage is given as 1 whatever the variant's own StageNumber says, and GetThemeParameters
    /// leaves it empty for a level that isn't complex.
    /// </summary>
    public void SendStartLevelEvent(BaseLevelData levelData) => Send("game_start_level",
        [.. GetLevelParameters(), .. GetBlockersParameters(), .. GetFieldStatistics(levelData), .. GetBombsParameters(levelData), .. GetThemeParameters(levelData, 1),
            GetCore(), .. GetMistakesParameters(levelData), .. GetProvidersParameters(EAnalyticsEvent.StartLevel, levelData)]);

    /// <summary>
    /// Pass the current level: field, bombs and stage are read from the argument, but theme and
    /// blockers come from the current mode and CurrentLevel, and a different level would mix the
    /// two.
    /// </summary>
    public void SendLevelStageStartEvent(BaseLevelData levelData)
    {
        if (!IsComplex(levelData)) return;
        Send("game_start_stage", [.. GetLevelParameters(), .. GetBlockersParameters(), .. GetFieldStatistics(levelData), .. GetBombsParameters(levelData),
            .. GetThemeParameters(levelData, StageOf(levelData)), .. GetProvidersParameters(EAnalyticsEvent.StartSubLevel, levelData)]);
    }

    /// <summary>
    /// Works without a current level too: the blocker counts are then 0 and the providers are not
    /// asked.
    /// </summary>
    public void SendLevelEnterEvent() =>
        Send("game_enter_level", [.. GetLevelParameters(), .. GetBlockersParameters(), .. GetProvidersParameters(EAnalyticsEvent.EnterLevel, CurrentLevel)]);
    public void SendLevelExitEvent() =>
        Send("game_exit_level", [.. GetLevelParameters(), .. GetBlockersParameters(), .. GetProvidersParameters(EAnalyticsEvent.ExitLevel, CurrentLevel)]);

    public void SendCompletedLevelEvent(BaseLevelData levelData)
    {
        // A finished level reports its number of stages as the stage reached, so one with
        // MaxSubLevelsCount 3 tells 3; without a variant it is 1.
        var parameters = Merge([.. GetFieldCounterParameters(), .. GetLevelParameters(), GetMistakesCount(), .. GetBlockersParameters(),
            .. GetThemeParameters(levelData, levelData.GetCurrentLevelVariant()?.MaxSubLevelsCount ?? 1), GetCore(), .. GetMistakesParameters(levelData),
            .. GetProvidersParameters(EAnalyticsEvent.CompleteLevel, levelData)]);
        // Both targets get the same values, but only the first call leaves the default parameters
        // switched on.
        m_analytics.CustomEvent("game_complete_level", parameters, AnalyticsType.RudderStack);
        m_analytics.CustomEvent("game_complete_level", parameters, AnalyticsType.Appsflyer, trackDefaultParams: false);
    }

    public void SendLevelStageCompletedEvent(BaseLevelData levelData)
    {
        if (!IsComplex(levelData)) return;
        Send("game_complete_stage", [.. GetFieldCounterParameters(), .. GetLevelParameters(), GetMistakesCount(), .. GetBlockersParameters(),
            .. GetThemeParameters(levelData, StageOf(levelData)), .. GetProvidersParameters(EAnalyticsEvent.CompleteSubLevel, levelData)]);
    }

    /// <param name="isCache">True prepares the report, to be sent at the next start if nothing else comes of the defeat; false drops it.</param>
    public void CacheLevelFailedEvent(bool isCache) => CacheFail(FailLevel, EAnalyticsEvent.FailLevel, isCache);

    public void CacheLevelStageFailedEvent(bool isCache)
    {
        // The current level decides here for dropping a report as well as for preparing one, so
        // call this before another level becomes current.
        if (IsComplex(CurrentLevel)) CacheFail(FailStage, EAnalyticsEvent.FailSubLevel, isCache);
    }

    public void SendFailLevelEvent(EAnalyticsFailState failState)
    {
        var (parameters, isFresh) = TakeFail(FailLevel, EAnalyticsEvent.FailLevel, failState);
        // Written over whatever the report holds, so a stored report also gets the core and
        // mistake parameters as they are at sending.
        foreach (var (key, value) in (KeyValuePair<string, object?>[])[GetCore(), .. GetMistakesParameters(CurrentLevel)]) parameters[key] = value;
        // A stored report already holds the default parameters of the moment of defeat; only a
        // fresh one still needs them added.
        m_analytics.CustomEvent(FailLevel, parameters, trackDefaultParams: isFresh);
    }

    public void SendLevelStageFailedEvent(EAnalyticsFailState failState)
    {
        // CacheLevelStageFailedEvent has the same condition, so levels that aren't complex neither
        // store nor send a stage report.
        if (!IsComplex(CurrentLevel)) return;
        var (parameters, isFresh) = TakeFail(FailStage, EAnalyticsEvent.FailSubLevel, failState);
        m_analytics.CustomEvent(FailStage, parameters, trackDefaultParams: isFresh);
    }

    public void SendGameResultScreenEvent(string stateName) =>
        Send("game_result_screen", [.. GetFieldCounterParameters(), GetMistakesCount(), .. GetLevelParameters(), .. GetBlockersParameters(), new("state", stateName)]);

    /// <summary>What the player does on the screen of a lost level.</summary>
    public void SendPopupActionEvent(string popupId, string action) => CustomEvent("popup_action", new() { ["popup_link_id"] = popupId, ["action"] = action });

    public void SendFailScreenUiEvent(string stateName) => Send("fail_screen_ui", [new("action", stateName)]);

    public void SendGameMistakeMade(int mistakeNumber, int stepNumber, string word) =>
        Send("game_mistake_made", [new("mistake_number", mistakeNumber), new("step_number", stepNumber), new("word", word),
            .. GetMistakesParameters(CurrentLevel), GetCore(), .. GetProvidersParameters(EAnalyticsEvent.MadeMistake, CurrentLevel)]);

    public void SendCompleteLetterEvent(int stepNumber) => Send("game_complete_letter", [new("step_number", stepNumber)]);

    /// <param name="includeInGameParameters">Adds how the running level stands.</param>
    public void SendGameSpendItemEvent(string itemType, string itemId, int qty, string reason, bool includeInGameParameters = true) =>
        Send("game_spend_item", [.. includeInGameParameters ? [.. GetFieldCounterParameters(), GetMistakesCount()] : Array.Empty<KeyValuePair<string, object?>>(),
            new("item_type", itemType), new("item_id", itemId), new("qty", qty), new("reason", reason)]);

    /// <summary>
    /// Tells how the running level stands in every case, where the other overload leaves that to a
    /// flag.
    /// </summary>
    public void SendGameSpendItemEvent(string itemType, string itemId, int qty, string reason, string trigger) =>
        Send("game_spend_item", [.. GetFieldCounterParameters(), GetMistakesCount(),
            new("item_type", itemType), new("item_id", itemId), new("qty", qty), new("reason", reason), new("trigger", trigger)]);

    public void SendGetItemEvent(string itemType, string itemId, string currencyType, int qty, string placement, string productId)
    {
        // Where there are no videos, nothing is earned by watching one.
        if (currencyType == "reward" && m_deviceBlacklistService.IsDeviceBlacklisted) currencyType = "free";
        Send("game_get_item", [new("item_type", itemType), new("item_id", itemId), new("qty", qty), new("currency_type", currencyType),
            new("placement", placement), new("product_id", productId)]);
    }

    /// <summary>The player is offered a video.</summary>
    public void SendRewardedRequestEvent(string placement) => SendRewardedRequestEvent(new Parameters { ["placement"] = placement });

    public void SendRewardedRequestEvent(Parameters parameters)
    {
        // Leaves before the counting below too, so offers on a blacklisted device don't move the
        // ad value report closer to its threshold.
        if (m_deviceBlacklistService.IsDeviceBlacklisted) return;
        // Writes into the caller's dictionary, replacing a value of that name if there is one.
        parameters["is_dynamic_selection"] = m_adConfig?.EnableShowInterInsteadReward ?? false;
        m_analytics.CustomEvent("ad_rewarded_request", parameters);
        m_adValueActualEvent.TrySendAdValueActualEvent();
    }

    public void SendOfferShowPopupEvent(string popupName, string type, string screenName, int payerSegment, string offers, bool isFail = false)
    {
        // Only the rewarded type is held back on such devices; popups of other types are still
        // reported.
        if (type == "rewarded" && m_deviceBlacklistService.IsDeviceBlacklisted) return;
        Send("offer_show_popup", [new("popup_name", popupName), new("type", type), new("screen_name", screenName), new("payer_segment", payerSegment),
            new("offers", offers), new("fail_reason", isFail ? GetFailReason(EAnalyticsFailState.Fail) : "null")]);
    }

    /// <summary>
    /// With isCache the event goes into the storage, from which PostLoadInit sends it at the next
    /// start, and otherwise it goes out at once.
    /// </summary>
    public void SendServerContentEvent(string eventName, string bundleName, string contentType, string trigger, bool isCache) =>
        SendOrCache(eventName, new() { ["server_bundle"] = bundleName, ["content_type"] = contentType, ["trigger"] = trigger }, isCache);

    public void SendServerContentResponseEvent(
        string eventName, string bundleName, string contentType, string trigger, string result, string response, bool isCache) =>
        SendOrCache(eventName, new()
        {
            ["server_bundle"] = bundleName, ["content_type"] = contentType, ["trigger"] = trigger, ["result"] = result, ["response"] = response,
        }, isCache);

    /// <summary>How the running level stands, for events of others.</summary>
    public Parameters GetLevelStatistics(bool withDefaultParameters) => Merge([.. GetFieldCounterParameters(), .. GetLevelParameters(), GetMistakesCount(),
        .. GetBlockersParameters(), .. GetDefaultParameters().Where(_ => withDefaultParameters)]);

    public string GetLevelThemeName() => ModeInfo.GetThemeName();
    public int GetThemeLevelNumber() => ModeInfo.GetCurrentThemeNumber();

    /// <summary>
    /// Both endless modes give the same word; GetCore is what sets the solitaire one apart. A mode
    /// without an entry gives "none", so a new mode needs its own line to be recognizable.
    /// </summary>
    public static string GetLevelModeParameter(ELevelMode levelMode) => levelMode switch
    {
        ELevelMode.MonthlyEvent => "monthly_event",
        ELevelMode.Endless or ELevelMode.SolitaireEndless => "endless",
        ELevelMode.ThematicEvent => "thematic_event",
        ELevelMode.DailyTask => "daily_tasks",
        ELevelMode.SolitaireEvent => "solitaire",
        ELevelMode.PictureClues => "picture_clues",
        ELevelMode.ThematicForCurrencyEvent => "thematic_for_currency",
        ELevelMode.DuelTowers => "duel_towers",
        _ => "none",
    };

    void Send(string eventName, KeyValuePair<string, object?>[] parameters) => m_analytics.CustomEvent(eventName, Merge(parameters));

    /// <summary>The later value of a name counts.</summary>
    static Parameters Merge(KeyValuePair<string, object?>[] parameters)
    {
        var merged = new Parameters();
        // The indexer replaces where Add would throw on a repeated name. Callers rely on this: if
        // a provider also gives "state", its value comes later in the list and wins.
        foreach (var (key, value) in parameters) merged[key] = value;
        return merged;
    }

    void SendOrCache(string eventName, Parameters parameters, bool isCache)
    {
        if (isCache) CacheEvent(eventName, parameters);
        else m_analytics.CustomEvent(eventName, parameters);
    }

    /// <summary>Keeps an event as it is now: what every event tells belongs to this moment too.</summary>
    void CacheEvent(string eventName, Parameters parameters) => m_analyticsStorageModel.AddCachedEvent(eventName, Merge([.. parameters, .. GetDefaultParameters()]));

    void CacheFail(string eventName, EAnalyticsEvent analyticsEvent, bool isCache)
    {
        // Stored with the state "fail", because the player's decision is not known yet; TakeFail
        // puts in the final state.
        if (isCache) CacheEvent(eventName, GetFailedEventParameters(EAnalyticsFailState.Fail, analyticsEvent));
        else m_analyticsStorageModel.ClearCachedEvent(eventName);
    }

    /// <summary>The report that was prepared when the level was lost, or a new one.</summary>
    (Parameters Parameters, bool IsFresh) TakeFail(string eventName, EAnalyticsEvent analyticsEvent, EAnalyticsFailState failState)
    {
        // No entry for the name, an empty list and missing parameters all end as null, which leads
        // to a fresh report.
        var cached = m_analyticsStorageModel.Data.AnalyticsCachedEventsDataList.GetValueOrDefault(eventName)?.FirstOrDefault()?.Parameters;
        if (cached is null) return (GetFailedEventParameters(failState, analyticsEvent), true);
        // Cleared so that PostLoadInit doesn't send the same defeat again. The dictionary is still
        // held here and can be changed and sent.
        m_analyticsStorageModel.ClearCachedEvent(eventName);
        // Only the state is replaced. The reason stays the one found at the defeat, whereas a
        // fresh report for a restart would say "give_up".
        cached["state"] = GetStateName(failState);
        return (cached, false);
    }

    Parameters GetFailedEventParameters(EAnalyticsFailState failState, EAnalyticsEvent analyticsEvent) =>
        Merge([.. GetFieldCounterParameters(), .. GetLevelParameters(), .. GetBlockersParameters(), new("state", GetStateName(failState)),
            new("reason", GetFailReason(failState)), .. GetThemeParameters(CurrentLevel, StageOf(CurrentLevel)), .. GetProvidersParameters(analyticsEvent, CurrentLevel)]);

    /// <summary>
    /// Only a real defeat asks the end game processors, and the reason is empty when none has
    /// finished. Restarting and giving up share one reason and differ in the state.
    /// </summary>
    string GetFailReason(EAnalyticsFailState failState) => failState == EAnalyticsFailState.Fail
        ? m_endGameProcessorsContainer.GetFinishedProcessorByPriority()?.AnalyticsReason ?? ""
        : "give_up";

    static string GetStateName(EAnalyticsFailState failState) => failState switch
    {
        EAnalyticsFailState.Restart => "restart",
        EAnalyticsFailState.Fail => "fail",
        EAnalyticsFailState.GiveUp => "exit_level",
        _ => "",
    };

    static bool IsComplex(BaseLevelData? level) => level?.GetCurrentLevelVariant()?.IsComplexLevel() ?? false;
    /// <summary>
    /// Without a level or variant the stage is 1, as for a level with a single stage.
    /// </summary>
    static int StageOf(BaseLevelData? level) => level?.GetCurrentLevelVariant()?.StageNumber ?? 1;

    IEnumerable<KeyValuePair<string, object?>> GetLevelParameters() =>
        [new("level_theme", GetLevelThemeName()), new("level_theme_number", GetThemeLevelNumber())];

    IEnumerable<KeyValuePair<string, object?>> GetBlockersParameters()
    {
        // Both counts are looked up by level id, so without a level there is nothing to ask for
        // and 0 is told.
        var id = CurrentLevel?.GetLevelId();
        return [new("number_of_1_lockers", id is null ? 0 : BlockerStaticProvider.GetAllBlockerCount(id)),
            new("number_of_2_lockers", id is null ? 0 : BlockerStaticProvider.GetTwiceBlockerCount(id))];
    }

    IEnumerable<KeyValuePair<string, object?>> GetFieldStatistics(BaseLevelData level)
    {
        // The level's own symbols must come first, because IsSymbolInLongWord below is given
        // positions in this joined list.
        List<EncryptedSymbolData> symbols = [.. level.GetSymbolsList(), .. PictureCluesWordDataProvider.GetPictureCluesSymbolsList(level)];
        // Depends on the progress in the endless mode, even when the level belongs to another
        // mode.
        var isLong = m_levelModeInfoProvider.GetLevelModeInfo(ELevelMode.Endless).GetCurrentLevelNumber() >= LongLevelNumber;
        // Filtered on the full list so that index is still the original position. Entries with
        // Index -1 never count.
        var counted = symbols.Where((symbol, index) => symbol.Index != -1 && !(isLong && level.IsSymbolInLongWord(index))).ToArray();
        var open = counted.Where(symbol => !symbol.Encrypted).ToArray();
        var openLetters = open.Select(symbol => symbol.Symbol).ToHashSet();
        // With A open and A, A, B encrypted, all counted, the values are 4 in total, 2 encrypted
        // symbols whose letter is open, 1 open, and 1 distinct encrypted letter that is also open.
        // The second value looks at all symbols, including those filtered out above.
        return
        [
            new("number_of_rezezad", counted.Length),
            new("repeatable_values", symbols.Count(symbol => symbol.Encrypted && openLetters.Contains(symbol.Symbol))),
            new("number_of_open_rezezad", open.Length),
            new("number_of_hidden_rezezad", counted.Where(symbol => symbol.Encrypted).Select(symbol => symbol.Symbol).Distinct().Count(openLetters.Contains)),
        ];
    }

    /// <summary>
    /// The preset index starts at 0 and the name at 1, so index 0 gives "set1". Without the tag or
    /// with a negative index both names are still sent, with empty values.
    /// </summary>
    static IEnumerable<KeyValuePair<string, object?>> GetBombsParameters(BaseLevelData level) =>
        level.HasTag(LevelTags.Bomb) && BombsStaticsProvider.PresetIndex >= 0
            ? [new("bombs_set", $"set{BombsStaticsProvider.PresetIndex + 1}"), new("bombs_params", BombsStaticsProvider.CurrentPresetData.ToString())]
            : [new("bombs_set", ""), new("bombs_params", "")];

    /// <param name="stage">Told only of a level of several stages.</param>
    IEnumerable<KeyValuePair<string, object?>> GetThemeParameters(BaseLevelData? level, int stage) =>
        [new("level_theme_serial_number", ModeInfo.GetLevelThemeSerialNumber()), new("all_attempts_count", ModeInfo.GetAttemptsAndRevivesCount()),
            new("composite_levels_stage", IsComplex(level) ? stage : "")];

    /// <summary>
    /// Goes by the current mode and not by a level, so it needs no argument and gives "default" for
    /// every mode but the two solitaire ones.
    /// </summary>
    KeyValuePair<string, object?> GetCore() =>
        new("core", m_levelModeProvider.GetCurrentLevelMode() is ELevelMode.SolitaireEvent or ELevelMode.SolitaireEndless ? "solitaire" : "default");

    IEnumerable<KeyValuePair<string, object?>> GetMistakesParameters(BaseLevelData? level) =>
        [new("mistakes_limit", AnalyticsStaticParameters.MistakesLimit),
            new("is_mastermind", m_masterMindProvider.TryGetMasterMindMechanic(level?.GetCurrentLevelVariant(), out _))];

    /// <summary>
    /// The moves of a level are the encrypted symbols of its variant plus the characters of its
    /// picture clues: 12 and 5 give 17. Used moves need both a level and a bound provider, or else
    /// are 0.
    /// </summary>
    IEnumerable<KeyValuePair<string, object?>> GetFieldCounterParameters() =>
        [new("used_moves", CurrentLevel is { } level ? m_levelParametersProvider?.GetUsedMoves(level.GetLevelId()) ?? 0 : 0),
            new("level_moves", (CurrentVariant?.GetCurrentEncryptedSymbolsCount() ?? 0) + PictureCluesWordDataProvider.GetPictureCluesCharactersCount(CurrentLevel))];

    KeyValuePair<string, object?> GetMistakesCount()
    {
        var id = CurrentLevel?.GetLevelId() ?? "";
        // Each call with a save at hand renews the remembered count. Once the save is gone, the
        // same level still reports its last known count, say 3, while another level without a save
        // reports 0.
        if (m_saveLevelsController.GetSaveLevelData(id) is { } save) m_mistakes = (id, save.AllMistakesCount);
        return new("mistakes_count", m_mistakes.LevelId == id ? m_mistakes.Count : 0);
    }

    /// <summary>
    /// A provider may return null for an event it has nothing to add to. The callers put these
    /// parameters at the end of their lists, so a provider can override a value set by this class.
    /// </summary>
    IEnumerable<KeyValuePair<string, object?>> GetProvidersParameters(EAnalyticsEvent analyticsEvent, BaseLevelData? level) => level is null
        ? []
        : m_analyticsEventParametersProviders.SelectMany(provider => provider.GetEventParameters(analyticsEvent, level) ?? [])
            .Select(parameter => KeyValuePair.Create(parameter.Key, (object?)parameter.Value));

    /// <summary>
    /// Filled anew on each call, so the values belong to the moment of the call. CacheEvent and
    /// GetLevelStatistics append them last, where they win over the same names before them.
    /// </summary>
    IReadOnlyDictionary<string, object?> GetDefaultParameters()
    {
        var writer = new AnalyticsParamWriter();
        foreach (var provider in m_defaultParamsProviderRegistry.Providers) provider.FillParameters(writer);
        return writer.GetParameters();
    }
}
