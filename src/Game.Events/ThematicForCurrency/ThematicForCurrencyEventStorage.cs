using MemoryPack;
using R3;
using Zarnock.Game.App;
using Zarnock.Game.Events.Shared;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.ThematicForCurrency;

/// <summary>The books whose levels are bought, and what the player has to buy them with. Times are seconds since 1970.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class ThematicForCurrencyEventStorage : ThematicsEventStorage
{
    [MemoryPackOrder(5)] public int CurrencyCount { get; set; }
    [HappenedAt, MemoryPackOrder(6)] public int FreeRewardClaimDateTimestamp { get; set; }

    /// <summary>The prices and gifts of the event that runs.</summary>
    [MemoryPackOrder(7)] public string? CustomDataJson { get; set; }

    [MemoryPackOrder(8)] public bool IsWelcomePackShown { get; set; }

    /// <summary>What was taken from the cells of levels that are not won yet, by their ids.</summary>
    [MemoryPackOrder(9)] public Dictionary<string, int>? ClaimedCurrencyAtLevels { get; set; }

    [HappenedAt, MemoryPackOrder(10)] public int OfferAutoShownDateTimestamp { get; set; }
    [MemoryPackOrder(11)] public int OfferPurchasingCount { get; set; }

    /// <summary>The version of the run from which the prices were taken.</summary>
    [MemoryPackOrder(12)] public string? ConfigVersion { get; set; }

    [MemoryPackOrder(13)] public int LastPurchasedLevelNumber { get; set; }
}

[StoredAs("Project.SourceCode.EventsModule.Data.ThematicForCurrencyEventStorageModel")]
public sealed class ThematicForCurrencyEventStorageModel
    : BinaryDataModel<ThematicForCurrencyEventStorage>, IBookStorageModel, IEventOfferStorage, IAutoBindDataModel, IAutoLoadDataModel
{
    ReactiveProperty<int>? m_currencyCountReactive;

    /// <summary>Tells of a change once it is saved.</summary>
    public ReadOnlyReactiveProperty<int> CurrencyCountReactive
    {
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
    public int OfferAutoShowCount { get; set; }
    public int OfferPurchasingCount => Data.OfferPurchasingCount;

    ThematicsEventStorage IBookStorageModel.Books => Data;

    public bool HasBundleWithName(string eventName) => Data.EventBundlesProgress.ContainsKey(eventName);

    public void SetCurrencyCount(int count)
    {
        if (count < 0) return;
        Change(data => data.CurrencyCount = count);
        m_currencyCountReactive?.Value = count;
    }

    public int GetClaimedCurrencyAtLevelCount(string levelId) => Data.ClaimedCurrencyAtLevels?.GetValueOrDefault(levelId) ?? 0;

    public void AddClaimedCurrencyAtLevel(string levelId, int count) =>
        Change(data => (data.ClaimedCurrencyAtLevels ??= [])[levelId] = GetClaimedCurrencyAtLevelCount(levelId) + count);

    public void RemoveClaimedCurrencyAtLevel(string levelId)
    {
        if (Data.ClaimedCurrencyAtLevels?.Remove(levelId) == true) Save();
    }

    /// <summary>The prices and gifts of a run hold from now on.</summary>
    public void SetCustomDataJson(string? json, string? version)
    {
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
        Data.OfferPurchasingCount = Data.FreeRewardClaimDateTimestamp = 0;
        SetCurrencyCount(0);
        SetCustomDataJson("", version: "");
    }

    void Change(Action<ThematicForCurrencyEventStorage> change)
    {
        change(Data);
        Save();
    }
}
