/*
 * Answers questions about the event by setting the rules against the player's stored counters.
 * GetRemoteData and GetCustomData are the two sources: while a run's id is stored they prefer what
 * was recorded for that run, and otherwise turn to the live config and the stored JSON. The other
 * members read through these two, so a rule taken straight from the config could differ from the
 * one the run began with. Progress is only read here; the one thing written is the parsed custom
 * data, kept on the storage model.
 */
using Zarnock.Game.Meta;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.QuoteChoice;

/// <summary>Tells what the rules in force allow the player.</summary>
public sealed class QuoteChoiceDataProvider(
    QuoteChoiceRemoteConfig config, QuoteChoiceStorageModel storage, QuoteChoiceEventBundleProvider bundles,
    ILevelModeInfoProvider modes, IEventSettingFixation fixation) : IEventGoal
{
    /// <summary>
    /// The first answers for a tier index outside the list, the second for a mood or length that no
    /// weight list names.
    /// </summary>
    const int DefaultTierLevels = 10, DefaultWeight = 25;

    /// <summary>Without tiers there would be nothing to play.</summary>
    public bool IsModuleEnabled => GetRemoteData() is { IsEnabled: true, Tiers.Count: > 0 };

    /// <summary>
    /// The enabled check comes first, and the limit is inclusive: with LevelToAvailable 30, the
    /// 30th completed endless level opens the event.
    /// </summary>
    public bool IsModuleAvailable =>
        IsModuleEnabled && modes.GetLevelModeInfo(ELevelMode.Endless).GetAllCompletedLevelsCount() >= GetRemoteData().LevelToAvailable;

    public bool IsQuoteChargeSkipAvailable => GetRemoteData().ChargesData.QuoteChargeSkipAvailable;

    /// <summary>
    /// A first quote whose bundle has no level of that mood and length is ignored, and it no longer
    /// applies once one level of the bundle is completed.
    /// </summary>
    public bool IsFirstQuoteAvailable =>
        GetFirstQuoteData() is { IsEnabled: true } first && bundles.GetBundle(first.BundleId)?.FindLevel(first.Mood, first.Length) is not null
        && Stored.AllCompletedLevelsInBundle == 0;

    /// <summary>
    /// The right side is reached only when IsFirstQuoteAvailable has matched first quote data, so
    /// that data is not null there.
    /// </summary>
    public bool IsFirstQuoteRerollEnabled => !IsFirstQuoteAvailable || GetFirstQuoteData()!.IsRerollEnabled;

    public bool IsFreeRerollEnabled =>
        GetRemoteData() is { IsFreeRerollEnabled: true } rules && Stored.IsFreeRerollEnabled && Stored.FreeRerollUsedCount < rules.FreeRerollCount;

    /// <summary>
    /// A limit of -1 skips the count, while 0 allows none, since 0 &lt; 0 is false.
    /// </summary>
    public bool IsRwRerollEnabled =>
        GetRemoteData() is { IsRvRerollEnabled: true } rules && (rules.RvRerollCount < 0 || Stored.RwRerollUsedCount < rules.RvRerollCount);

    /// <summary>In one way or the other.</summary>
    public bool CanReroll => IsFirstQuoteRerollEnabled && (IsFreeRerollEnabled || IsRwRerollEnabled);

    /// <summary>The reels show one, or can be turned. Ink that was never filled is given with the first run.</summary>
    public bool HasQuotes => storage.IsLevelWaiting || Stored.CurrentInkCount != 0;

    /// <summary>
    /// With tiers 5 and 8, tier 0 is complete at 5 levels; tier 2 is not in the list and asks for
    /// the default 10.
    /// </summary>
    public bool IsTierCompleted => Stored.TierCompletedLevels >= GetTierLevelsCount(Stored.CurrentTier);
    public bool IsEventCompleted => Stored.AllCompletedLevelsInBundle >= GetTierSumLevels();

    QuoteChoiceStorage Stored => storage.Data;

    /// <summary>
    /// A record without rules also falls back to the live config.
    /// </summary>
    public QuoteChoiceRemoteData GetRemoteData() => GetFixedSettings()?.FixationSettingsData.RemoteData ?? config.QuoteChoiceRemoteData;

    /// <summary>
    /// Parsed once and then served from storage.CustomData until that is null again. Recorded JSON
    /// goes first, and a blank record gives way to the stored one.
    /// </summary>
    public QuoteChoiceEventCustomData GetCustomData() => storage.CustomData ??= QuoteChoiceEventCustomData.CreateData(
        GetFixedSettings()?.CustomData is { } fixedJson && !string.IsNullOrWhiteSpace(fixedJson) ? fixedJson : Stored.CustomDataJson);

    public QuoteChoiceFirstQuoteData? GetFirstQuoteData() => GetCustomData().FirstQuoteData;

    public int GetMaxInkCount() => GetRemoteData().ChargesData.QuoteChargeMax;
    public int GetCurrentInkCount() => Stored.CurrentInkCount;
    public int GetInkCountToRefill() => GetRemoteData().ChargesData.QuoteChargeRestoreAmount;

    /// <summary>In minutes.</summary>
    public int GetInkRefillDuration() => GetRemoteData().ChargesData.QuoteChargeRestoreTime;

    public int GetTierLevelsCount(int tier) => GetRemoteData().Tiers is var tiers && tier >= 0 && tier < tiers.Count ? tiers[tier] : DefaultTierLevels;
    public int GetTierSumLevels() => GetRemoteData().Tiers.Sum();

    public int GetWeight(string bundleId, EQuoteChoiceMood mood) =>
        GetWeight(bundleId, mood, GetCustomData().CustomMoodWeights, GetRemoteData().MoodWeightData?.DefaultWeights);

    public int GetWeight(string bundleId, EQuoteChoiceLength length) =>
        GetWeight(bundleId, length, GetCustomData().CustomLengthWeights, GetRemoteData().LengthWeightData?.DefaultWeights);

    int IEventGoal.GetMaxCurrency(string eventName, string eventId) => GetTierSumLevels();

    /// <summary>
    /// Themes match whatever their case. An entry of the theme that doesn't name the value is
    /// passed over for the next one. A weight of 0 counts as found, so a custom 0 is returned and
    /// neither the usual weight nor 25 replaces it.
    /// </summary>
    static int GetWeight<TValue>(string bundleId, TValue value, IEnumerable<IQuoteChoiceWeights<TValue>>? custom, IQuoteChoiceWeights<TValue>? usual) =>
        custom?.Where(item => bundleId.Equals(item?.BundleId, StringComparison.InvariantCultureIgnoreCase))
            .Select(item => item.FindWeight(value)).FirstOrDefault(weight => weight is not null)
        ?? usual?.FindWeight(value) ?? DefaultWeight;

    /// <summary>Null between two runs, and for a record that can't be read.</summary>
    QuoteChoiceSettingsFixationStorageData? GetFixedSettings() => Stored.CurrentEventId == "" ? null
        : fixation.GetEventSettingsFixationController(EEventCategory.QuoteChoice)
            ?.GetRecordedSettings<QuoteChoiceSettingsFixationStorageData>(Stored.CurrentEventId);
}
