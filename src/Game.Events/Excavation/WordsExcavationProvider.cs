namespace Zarnock.Game.Events.Excavation;

/// <summary>The player's pickaxes.</summary>
public interface IWordsExcavationCurrencyProvider
{
    int CurrencyCount { get; }

    void SetCurrencyCount(int count);
    bool TrySpendCurrency(int count);
}

public sealed class WordsExcavationProvider(
    WordsExcavationDataModel model, WordsExcavationRemoteDataProvider remoteData, WordsExcavationSettingsRemoteDataProvider settings)
    : IWordsExcavationCurrencyProvider, IWordsExcavationProgressProvider, IEventGoal
{
    public int CurrencyCount => model.CurrencyCount;

    List<WordsExcavationFieldData> Stages => settings.GetStagesData()?.StagesData ?? [];

    public void SetCurrencyCount(int count) => model.SetCurrencyCount(count);

    public bool TrySpendCurrency(int count) => model.TrySpendCurrency(count);

    public int GetOpenedWordsCount() => CountWords(Stages.Take(model.CurrentStageIndex))
        + (Stages.ElementAtOrDefault(model.CurrentStageIndex)?.WordsCoordinates.Count(model.IsWordOpened) ?? 0);

    public int GetTotalWordsCount() => CountWords(Stages);

    /// <summary>Also of a run that has not begun; -1 for one whose stages can't be had.</summary>
    public int GetTotalWordsCount(string eventId) =>
        remoteData.GetEventData(eventId) is { } run && settings.GetStagesData(run) is { } stages ? CountWords(stages.StagesData) : -1;

    public bool IsEventCompleted() => Stages.Count > 0 && model.CurrentStageIndex >= Stages.Count - 1 && GetOpenedWordsCount() >= GetTotalWordsCount();

    int IEventGoal.GetMaxCurrency(string eventName, string eventId) => GetTotalWordsCount(eventId);

    static int CountWords(IEnumerable<WordsExcavationFieldData> stages) => stages.Sum(stage => stage.WordsCoordinates.Count);
}
