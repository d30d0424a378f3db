/*
 * Collects what happens in a level into one saved record per level id and turns it into parameters
 * for analytics events. Signals come in through Initialize, and their handlers go through Note,
 * which finds or makes the record, changes it and saves. GetEventParameters reads the record when
 * a level or stage ends. ClearParameters drops it, called from outside, on a cleared level save,
 * or after a stage that isn't the last.
 */
using Newtonsoft.Json;
using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Levels;
using Zarnock.Game.Meta;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Play;

/// <summary>Notes the mistakes, hints, letters and locks of a level as they come, for the report of its end.</summary>
public sealed class LevelAnalyticsController(LevelAnalyticsStorageModel storageModel, SignalBus signalBus)
    : IAnalyticsEventParametersProvider, IAnalyticsEventClearParametersProvider, ILevelParametersProvider, IInitializable, ILateDisposable
{
    readonly CompositeDisposable m_signals = [];

    Dictionary<string, LevelAnalyticsData> Records => storageModel.Data.LevelAnalyticsData;

    public void Initialize()
    {
        signalBus.Listen<LevelMistakeMadeSignal>(m_signals, OnMistake);
        signalBus.Listen<LetterDecryptSignal>(m_signals, OnLetter);
        signalBus.Listen<BoosterUsedSignal>(m_signals, OnHelper);
        signalBus.Listen<LockerUnlockedSignal>(m_signals, OnLockOpened);
        signalBus.Listen<LevelEndMoveSignal>(m_signals, OnEndMove);
        signalBus.Listen<SubLevelCompletedSignal>(m_signals, OnStageCompleted);
        signalBus.Listen<LevelSaveClearSignal>(m_signals, OnSaveCleared);
    }

    public void LateDispose()
    {
        // Clear ends the subscriptions but leaves the collection usable, so Initialize could fill
        // it again; Dispose would not allow that.
        m_signals.Clear();
    }

    /// <summary>
    /// Null for events other than the ends of levels and stages. A level without a record is
    /// described from an empty one that is not stored, so the event still has all its keys.
    /// </summary>
    public Dictionary<string, object>? GetEventParameters(EAnalyticsEvent analyticsEvent, BaseLevelData levelData) =>
        analyticsEvent is EAnalyticsEvent.CompleteLevel or EAnalyticsEvent.FailLevel or EAnalyticsEvent.CompleteSubLevel or EAnalyticsEvent.FailSubLevel
            or EAnalyticsEvent.PictureCompleteLevel or EAnalyticsEvent.PictureFailLevel
            ? Describe(Records.GetValueOrDefault(levelData.GetLevelId()) ?? new())
            : null;

    public int GetUsedMoves(string levelId) => Records.GetValueOrDefault(levelId)?.UsedMoves ?? 0;

    public void ClearParameters(string levelId)
    {
        // Saves only when there was something to remove, as this may be called for levels that
        // have no record.
        if (Records.Remove(levelId)) storageModel.Save();
    }

    static Dictionary<string, object> Describe(LevelAnalyticsData data)
    {
        var minutes = data.ProgressTimeInfoDataList;
        // Without mistakes mistakes_info is an empty string, while the other empty lists are
        // written as "[]". progress_time has one number for each minute up to the last with a
        // letter, gaps filled with 0: counts of 3 in minute 0 and 1 in minute 2 give "3, 0, 1".
        // Without letters, DefaultIfEmpty(-1) makes the range empty and the text too.
        return new()
        {
            ["mistakes_info"] = data.MistakesInfoDataList.Count == 0 ? "" : JsonConvert.SerializeObject(data.MistakesInfoDataList),
            ["lockers_params"] = JsonConvert.SerializeObject(data.BlockerUnlockDataList),
            ["helpers_info"] = JsonConvert.SerializeObject(data.HelpersInfoList),
            ["uniq_letter_time"] = JsonConvert.SerializeObject(data.UniqueLetterTimeDataList),
            ["repeatable_letter_time"] = JsonConvert.SerializeObject(data.RepeatableLetterTimeDataList),
            ["progress_time"] = string.Join(", ", Enumerable.Range(0, minutes.Keys.DefaultIfEmpty(-1).Max() + 1).Select(minute => minutes.GetValueOrDefault(minute))),
        };
    }

    void Note(string levelId, Action<LevelAnalyticsData> change)
    {
        // The new record goes into the dictionary before change runs, so the change lands in
        // stored data.
        change(Records.TryGetValue(levelId, out var data) ? data : Records[levelId] = new());
        storageModel.Save();
    }

    void OnMistake(LevelMistakeMadeSignal signal) =>
        Note(signal.LevelId, data => data.MistakesInfoDataList.Add(new() { Position = signal.CellIndex, Progress = signal.OpenCharactersCount }));

    void OnLetter(LetterDecryptSignal signal) => Note(signal.LevelId, data =>
    {
        (signal.IsUniqueLetter ? data.UniqueLetterTimeDataList : data.RepeatableLetterTimeDataList).Add(new() { Letter = signal.Letter, Timer = signal.Timer });
        // Whole minutes from 0 on: second 59 falls in minute 0, second 125 in minute 2.
        var minute = signal.Timer / 60;
        data.ProgressTimeInfoDataList[minute] = data.ProgressTimeInfoDataList.GetValueOrDefault(minute) + 1;
    });

    /// <summary>
    /// BoosterUsingSegment hears the same signal for its counts by day; this one keeps each use
    /// with its level.
    /// </summary>
    void OnHelper(BoosterUsedSignal signal) => Note(signal.LevelId, data => data.HelpersInfoList.Add(new()
    {
        HelperName = signal.BoosterName, Position = signal.CellSolvedByBooster?.Data.Index ?? -1, Progress = signal.OpenLetterCount - 1,
    }));

    void OnLockOpened(LockerUnlockedSignal signal) => Note(signal.LevelId, data => data.BlockerUnlockDataList.Add(signal.UnlockData));

    void OnEndMove(LevelEndMoveSignal signal)
    {
        // Only moves without a mistake count, and GetUsedMoves returns that sum.
        if (!signal.IsMistake) Note(signal.LevelId, static data => data.UsedMoves++);
    }

    /// <summary>The stage is reported by now. The last one is reported again, with its level.</summary>
    void OnStageCompleted(SubLevelCompletedSignal signal)
    {
        // Dropping the record lets the next stage under the same level id start from nothing.
        if (!signal.IsLastStage) ClearParameters(signal.LevelId);
    }

    void OnSaveCleared(LevelSaveClearSignal signal) => ClearParameters(signal.LevelId);
}
