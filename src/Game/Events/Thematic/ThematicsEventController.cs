/*
 * Answers questions about picture books by joining two sources: the progress kept per event name
 * in the thematic storage, and the chapters from the settings recorded for a run or, failing that,
 * from the remote config. The methods without arguments speak of the current book and mostly pass
 * its name and run id on to the overloads that take them. Missing data give null, 0 or a simple
 * fallback instead of an exception. The setters change the same storage and save it at once.
 */
using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events;

/// <summary>Knows the picture books: their chapters, and where the player is in them. The goal of such an event is all of its levels.</summary>
public sealed class ThematicsEventController(
    ThematicsEventRemoteConfig config, ThematicsEventStorageModel storage, EventsStorageModel eventsStorage, EventsModuleDataProvider events,
    IEventSettingFixation fixation) : IEventGoal, IEventChapterSource, ITutorial
{
    const int LevelsPerBundle = 10;

    ELevelMode IEventChapterSource.LevelMode => ELevelMode.ThematicEvent;

    ThematicsEventStorageData Current => storage.Data.Current;

    public bool IsAnyEventActive() => events.IsAnyEventActive(EEventCategory.Thematic);

    /// <summary>Of the book that stays longest.</summary>
    public DateTime GetEventEndDateTime() => events.GetCurrentEvents([EEventCategory.Thematic]).Select(data => data.EndDateTime).DefaultIfEmpty().Max();

    /// <summary>A run keeps the chapters with which it began.</summary>
    public ThematicsEventRemoteData? GetThematicsEventRemoteData(string eventName, string eventId) =>
        fixation.GetEventSettingsFixationController(EEventCategory.Thematic)
            ?.GetRecordedSettings<ThematicsEventSettingsFixationStorageData>(eventId)?.RemoteData ?? config.GetData(eventName);

    public ThematicsEventLevelInfoData? GetEventData(string eventName, string eventId) => GetThematicsEventRemoteData(eventName, eventId)?.LevelData;

    // The current book.
    public string GetCurrentThematicsEventName() => storage.Data.CurrentLevelsEventName;
    public string GetCurrentThematicsEventId() => Current.EventId;
    public ThematicsEventRemoteData? GetThematicsEventRemoteData() => GetThematicsEventRemoteData(GetCurrentThematicsEventName(), Current.EventId);
    public ThematicsEventLevelInfoData? GetEventData() => GetThematicsEventRemoteData()?.LevelData;
    public string? GetConfigName() => GetThematicsEventRemoteData()?.ConfigName;
    /// <summary>
    /// The index of the current level is also the number of levels done, as it starts from zero and
    /// each win adds one.
    /// </summary>
    public int GetCurrentCompletedLevelsCount() => Current.CurrentLevelIndex.Value;
    public int GetAllLevelsCount() => GetEventData()?.GetAllLevelCount() ?? 0;
    public int GetCurrentLevelsLeftCount() => GetAllLevelsCount() - GetCurrentCompletedLevelsCount();
    /// <summary>
    /// Whole division: 45 levels give 4, and so do 40.
    /// </summary>
    public int GetMaxBundleIndex() => GetAllLevelsCount() / LevelsPerBundle;
    /// <summary>
    /// Taken as the progress data give it, whereas CalculateCurrentChapterNumber works it out from
    /// the level index and the chapter list.
    /// </summary>
    public int GetCurrentChapterNumber() => Current.ChapterNumber;
    public int GetMaxChaptersNumber() => 5;
    public int CalculateCurrentChapterNumber() => CalculateCurrentChapterNumber(GetCurrentThematicsEventName(), Current.EventId);

    /// <summary>By their indexes, both included.</summary>
    public int GetSumLevelsFromChapters(int from, int to) =>
        GetEventData() is { } book && to >= from ? book.GetLevelsBefore(to + 1) - book.GetLevelsBefore(from) : 0;

    /// <summary>As the player counts.</summary>
    public int GetCurrentLevelInChapter()
    {
        // Without chapters there is nothing to count within, so the number in the whole book is
        // used.
        if (GetEventData() is not { ChapterList.Count: > 0 } book) return Current.CurrentLevelNumber;
        return book.GetScoreForChapter(book.GetOpenChapter(Current.CurrentLevelIndex.Value), Current.CurrentLevelNumber);
    }

    /// <summary>
    /// Chapters are indexed from zero but numbered from one: open chapter index 2 gives 3. A book
    /// without progress is read as if at level index 0, and one without data gives 1.
    /// </summary>
    public int CalculateCurrentChapterNumber(string eventName, string eventId) =>
        (GetEventData(eventName, eventId)?.GetOpenChapter(ProgressOf(eventName)?.CurrentLevelIndex.Value ?? 0) ?? 0) + 1;

    /// <summary>No more chapters than this can have given their pictures: the first counts from the beginning, the others from their last level on.</summary>
    public int CalculateCompletedChaptersCount(string eventName, string eventId) =>
        GetEventData(eventName, eventId) is { } book && ProgressOf(eventName) is { } progress
            ? Math.Max(book.GetFullChaptersCount(progress.CurrentLevelNumber), 1)
            : 0;

    /// <summary>
    /// Moves the index on from where it is: 7 and a count of 3 give 10. For an event without
    /// progress the sum is worked out from 0, but SetCurrentEventNumber then drops it.
    /// </summary>
    public void AddCurrentEventNumber(string eventName, int levelCount) =>
        SetCurrentEventNumber(eventName, (ProgressOf(eventName)?.CurrentLevelIndex.Value ?? 0) + levelCount);

    public void SetCurrentEventNumber(string eventName, int levelIndex)
    {
        // Only a book that already has progress can be moved; for others nothing is created or
        // saved. Just the index changes here: the count of all completed levels and the event's
        // currency, which a win also raises, stay as they are.
        if (ProgressOf(eventName) is not { } progress) return;
        progress.CurrentLevelIndex.Value = levelIndex;
        storage.Save();
    }

    public void SaveStorage()
    {
        storage.Save();
        eventsStorage.Save();
    }

    public void CompleteTutorial()
    {
        storage.Data.IsTutorialCompleted = true;
        storage.Save();
    }

    /// <summary>
    /// Each won level adds one to the event's currency, so the goal equals the number of levels in
    /// the book.
    /// </summary>
    int IEventGoal.GetMaxCurrency(string eventName, string eventId) => GetEventData(eventName, eventId)?.GetAllLevelCount() ?? 0;
    string IEventChapterSource.GetCurrentChapterName() => $"chapter_{GetCurrentChapterNumber()}";

    ThematicsEventStorageData? ProgressOf(string eventName) => storage.Data.EventBundlesProgress.GetValueOrDefault(eventName);
}
