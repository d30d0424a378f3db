/*
 * Keeps the player's currency, purchases and offer dates in the saved data and gives other code
 * the methods to change them. Most changes go through Change, which edits Data and saves at once.
 * Two values live in memory beside it and must be kept in step: the reactive currency count and
 * the parsed CustomData.
 */
using R3;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.ThematicForCurrency;

[StoredAs("Project.SourceCode.EventsModule.Data.ThematicForCurrencyEventStorageModel")]
public sealed class ThematicForCurrencyEventStorageModel
    : BinaryDataModel<ThematicForCurrencyEventStorage>, IBookStorageModel, IEventOfferStorage, IAutoBindDataModel, IAutoLoadDataModel
{
    ReactiveProperty<int>? m_currencyCountReactive;

    /// <summary>Tells of a change once it is saved.</summary>
    public ReadOnlyReactiveProperty<int> CurrencyCountReactive
    {
        // Before loading, the call is reported and answered with a new property of 0 that is not
        // kept. Later changes don't reach its subscribers, so ask again once the data is loaded.
        get
        {
            if (Loaded.Value) return m_currencyCountReactive ??= new(Data.CurrencyCount);
            ProjectDebug.SendCrashlytics("Attempt call data model property before data is loaded.");
            return new ReactiveProperty<int>();
        }
    }

    /// <summary>What was read from the stored text; null until somebody has asked.</summary>
    public ThematicForCustomData? CustomData { get; set; }

    public DateTime FreeRewardClaimDate => TimeExtensions.GetDateTimeFromTimestamp(Data.FreeRewardClaimDateTimestamp);
    public DateTime OfferAutoShowDate => TimeExtensions.GetDateTimeFromTimestamp(Data.OfferAutoShownDateTimestamp);
    /// <summary>
    /// Not part of the saved data, so it begins at 0 with each new model.
    /// </summary>
    public int OfferAutoShowCount { get; set; }
    public int OfferPurchasingCount => Data.OfferPurchasingCount;

    ThematicsEventStorage IBookStorageModel.Books => Data;

    public bool HasBundleWithName(string eventName) => Data.EventBundlesProgress.ContainsKey(eventName);

    public void SetCurrencyCount(int count)
    {
        // A negative count is dropped without saving or telling anybody: with 5 in the wallet,
        // setting 5 - 8 = -3 leaves 5.
        if (count < 0) return;
        Change(data => data.CurrencyCount = count);
        // Null as long as nobody has asked for the property; the first request then starts it from
        // the saved count.
        m_currencyCountReactive?.Value = count;
    }

    public int GetClaimedCurrencyAtLevelCount(string levelId) => Data.ClaimedCurrencyAtLevels?.GetValueOrDefault(levelId) ?? 0;

    /// <summary>
    /// Adds to what is there: with 3 noted for a level, a count of 2 makes 5. A level without an
    /// entry starts from 0, and the dictionary is made at first use.
    /// </summary>
    public void AddClaimedCurrencyAtLevel(string levelId, int count) =>
        Change(data => (data.ClaimedCurrencyAtLevels ??= [])[levelId] = GetClaimedCurrencyAtLevelCount(levelId) + count);

    public void RemoveClaimedCurrencyAtLevel(string levelId)
    {
        // Saves just when an entry was there to remove.
        if (Data.ClaimedCurrencyAtLevels?.Remove(levelId) == true) Save();
    }

    /// <summary>The prices and gifts of a run hold from now on.</summary>
    public void SetCustomDataJson(string? json, string? version)
    {
        // The settings provider parses the text again only when this is null. Without the reset,
        // the prices of the earlier run would stay in force.
        CustomData = null;
        Change(data => (data.CustomDataJson, data.ConfigVersion) = (json, version));
    }

    public void UpdateFreeRewardClaimDate(DateTime date) => Change(data => data.FreeRewardClaimDateTimestamp = TimeExtensions.GetTimestampFromDate(date));
    public void SetAutoShowOfferDate(DateTime date) => Change(data => data.OfferAutoShownDateTimestamp = TimeExtensions.GetTimestampFromDate(date));
    public void IncreaseOfferPurchasingCount() => Change(data => data.OfferPurchasingCount++);
    public void ResetOfferPurchasingCount() => Change(data => data.OfferPurchasingCount = 0);
    public void SetLastPurchasedLevelNumber(int levelNumber) => Change(data => data.LastPurchasedLevelNumber = levelNumber);
    public void MarkWelcomePackAsShown() => Change(data => data.IsWelcomePackShown = true);

    /// <summary>The event is over, and its currency with it.</summary>
    public void ClearData()
    {
        (Data.OfferPurchasingCount, Data.FreeRewardClaimDateTimestamp) = (0, 0);
        // Called through the setters so that subscribers hear of the 0 and the parsed settings are
        // dropped. Their saves also cover the two fields set directly above. The mark of the
        // welcome pack stays.
        SetCurrencyCount(0);
        SetCustomDataJson("", version: "");
    }

    void Change(Action<ThematicForCurrencyEventStorage> change)
    {
        change(Data);
        Save();
    }
}
