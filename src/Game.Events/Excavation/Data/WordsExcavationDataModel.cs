using R3;
using Zarnock.Game.App;
using Zarnock.Game.Save;

namespace Zarnock.Game.Events.Excavation;

/// <summary>Saves each change, and tells of those that the screen shows.</summary>
[StoredAs("EventsModule.WordsExcavation.Storage.WordsExcavationDataModel")]
public sealed class WordsExcavationDataModel : BinaryDataModel<WordsExcavationStorage>, IEventOfferStorage, IAutoBindDataModel, IAutoLoadDataModel
{
    readonly Subject<int> m_currencyChanged = new(), m_wordCompleted = new();
    readonly Subject<Unit> m_stageCompleted = new();

    public Observable<int> EventCurrencyChanged => m_currencyChanged;

    /// <summary>By its index in the stage.</summary>
    public Observable<int> EventWordCompleted => m_wordCompleted;

    /// <summary>The next stage is the current one by then. It never comes for the last.</summary>
    public Observable<Unit> EventStageCompleted => m_stageCompleted;

    public int CurrencyCount => Data.CurrencyCount;

    /// <summary>Found under blocks, and still to fly to the counter, which leaves it out until then. It is not saved.</summary>
    public int UnseenCount { get; set; }

    public int SeenCount => CurrencyCount - UnseenCount;

    public int CurrentStageIndex => Data.CurrentStageIndex;
    public bool IsInfoPanelShown => Data.IsInfoPanelShown;
    public int HitsCount => Data.HitsCount;
    public int OfferPurchasingCount => Data.OfferPurchasingCount;
    public int OfferAutoShowCount { get; set; }
    public DateTime OfferAutoShowDate => TimeExtensions.GetDateTimeFromTimestamp(Data.OfferAutoShownDateTimestamp);

    /// <summary>Null for a block of which nothing is known.</summary>
    public int? GetCellStrength(Coordinate place) => Data.FieldCells?.TryGetValue(place, out var strength) == true ? strength : null;

    public bool IsWordOpened(WordData word) => word.CharactersCoordinates.TrueForAll(place => GetCellStrength(place) == 0);
    public bool IsWordCompleted(int index) => Data.CompletedWordsIndexes?.Contains(index) == true;
    public bool IsRewardCollectedFromCell(Coordinate place) => Data.CollectedRewardsCoordinates?.Contains(place) == true;

    public void SetCurrencyCount(int count)
    {
        Change(data => data.CurrencyCount = count);
        m_currencyChanged.OnNext(count);
    }

    public bool TrySpendCurrency(int count)
    {
        if (CurrencyCount < count) return false;
        SetCurrencyCount(CurrencyCount - count);
        return true;
    }

    public void SetStageIndex(int index) => Change(data => data.CurrentStageIndex = index);

    public void IncreaseStageIndex()
    {
        SetStageIndex(CurrentStageIndex + 1);
        m_stageCompleted.OnNext(default);
    }

    public void MarkWordAsCompleted(int index)
    {
        if (IsWordCompleted(index)) return;
        Change(data => (data.CompletedWordsIndexes ??= []).Add(index));
        m_wordCompleted.OnNext(index);
    }

    /// <param name="pickaxes">So many lay there.</param>
    public void MarkRewardAsCollected(Coordinate place, int pickaxes)
    {
        if (IsRewardCollectedFromCell(place)) return;
        Data.StageCost -= pickaxes;
        Change(data => (data.CollectedRewardsCoordinates ??= []).Add(place));
    }

    public void SetCellStrength(Coordinate place, int strength) => Change(data => (data.FieldCells ??= [])[place] = strength);
    public void IncreaseHitsCount(int cost) => Change(data => (data.HitsCount, data.StageCost) = (data.HitsCount + 1, data.StageCost + cost));
    public void MarkInfoPanelAsShown() => Change(data => data.IsInfoPanelShown = true);
    public void IncreaseOfferPurchasingCount() => Change(data => data.OfferPurchasingCount++);
    public void SetAutoShowOfferDate(DateTime date) => Change(data => data.OfferAutoShownDateTimestamp = TimeExtensions.GetTimestampFromDate(date));

    /// <summary>In another language, other letters lie under the blocks: the stage begins anew, and the player has the pickaxes back.</summary>
    public void SetLanguage(string language)
    {
        if (Data.Language == language) return;
        if (Data.Language != "")
        {
            SetCurrencyCount(CurrencyCount + Data.StageCost);
            ClearCurrentStageData();
        }
        Change(data => data.Language = language);
    }

    public void ClearCurrentStageData()
    {
        Data.FieldCells?.Clear();
        Data.CompletedWordsIndexes?.Clear();
        Data.CollectedRewardsCoordinates?.Clear();
        Change(data => data.HitsCount = data.StageCost = 0);
    }

    /// <summary>The event is over. What was explained stays explained, and the offer keeps its pause.</summary>
    public void ClearData()
    {
        Data.CurrentStageIndex = Data.OfferPurchasingCount = OfferAutoShowCount = 0;
        ClearCurrentStageData();
        SetCurrencyCount(0);
    }

    void Change(Action<WordsExcavationStorage> change)
    {
        change(Data);
        Save();
    }
}
