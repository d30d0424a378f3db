using Zarnock.Game.Features.Tutorials;
using Zarnock.Game.Meta;

namespace Zarnock.Game.Events.Shared;

/// <summary>The save of one kind of picture books.</summary>
public interface IBookStorageModel
{
    ThematicsEventStorage Books { get; }
    void Save();
}

/// <summary>Knows the picture books of one kind: their chapters, and where the player is in them. The goal of such an event is all of its levels.</summary>
public abstract class BaseBookEventController(
    EEventCategory category, ELevelMode levelMode, IBookStorageModel storage, EventsStorageModel eventsStorage, EventsModuleDataProvider events,
    IEventSettingFixation fixation) : IEventGoal, IEventLevelNumbers, ITutorial
{
    const int LevelsPerBundle = 10;

    public EEventCategory Category => category;
    public ELevelMode LevelMode => levelMode;
    public ThematicsEventStorage Storage => storage.Books;

    public ThematicsEventStorageData Current => storage.Books.Current;

    public bool IsAnyEventActive() => events.IsAnyEventActive(category);

    /// <summary>The end of the book that stays longest.</summary>
    public DateTime GetEventEndDateTime() => events.GetCurrentEvents([category]).Select(data => data.EndDateTime).DefaultIfEmpty().Max();

    /// <summary>A run keeps the chapters with which it began.</summary>
    public ThematicsEventRemoteData? GetThematicsEventRemoteData(string eventName, string eventId) =>
        fixation.GetEventSettingsFixationController(category)
            ?.GetRecordedSettings<ThematicsEventSettingsFixationStorageData>(eventId)?.RemoteData ?? GetConfiguredData(eventName);

    public ThematicsEventLevelInfoData? GetEventData(string eventName, string eventId) => GetThematicsEventRemoteData(eventName, eventId)?.LevelData;

    // The current book.
    public string GetCurrentThematicsEventName() => storage.Books.CurrentLevelsEventName;
    public string GetCurrentThematicsEventId() => Current.EventId;
    public ThematicsEventRemoteData? GetThematicsEventRemoteData() => GetThematicsEventRemoteData(GetCurrentThematicsEventName(), Current.EventId);
    public ThematicsEventLevelInfoData? GetEventData() => GetThematicsEventRemoteData()?.LevelData;
    public string? GetConfigName() => GetThematicsEventRemoteData()?.ConfigName;
    public int GetCurrentCompletedLevelsCount() => Current.CurrentLevelIndex.Value;
    public int GetAllLevelsCount() => GetEventData()?.GetAllLevelCount() ?? 0;
    public int GetCurrentLevelsLeftCount() => GetAllLevelsCount() - GetCurrentCompletedLevelsCount();
    public int GetMaxBundleIndex() => GetAllLevelsCount() / LevelsPerBundle;
    public int GetCurrentChapterNumber() => Current.ChapterNumber;
    public string GetCurrentChapterName() => $"chapter_{GetCurrentChapterNumber()}";
    public int GetMaxChaptersNumber() => 5;
    public int CalculateCurrentChapterNumber() => CalculateCurrentChapterNumber(GetCurrentThematicsEventName(), Current.EventId);

    /// <summary>By their indexes, both included.</summary>
    public int GetSumLevelsFromChapters(int from, int to) =>
        GetEventData() is { } book && to >= from ? book.GetLevelsBefore(to + 1) - book.GetLevelsBefore(from) : 0;

    /// <summary>As the player counts.</summary>
    public int GetCurrentLevelInChapter()
    {
        if (GetEventData() is not { ChapterList.Count: > 0 } book) return Current.CurrentLevelNumber;
        return book.GetScoreForChapter(book.GetOpenChapter(Current.CurrentLevelIndex.Value), Current.CurrentLevelNumber);
    }

    public int CalculateCurrentChapterNumber(string eventName, string eventId) =>
        (GetEventData(eventName, eventId)?.GetOpenChapter(ProgressOf(eventName)?.CurrentLevelIndex.Value ?? 0) ?? 0) + 1;

    /// <summary>No more chapters than this can have given their pictures: the first counts from the beginning, the others from their last level on.</summary>
    public int CalculateCompletedChaptersCount(string eventName, string eventId) =>
        GetEventData(eventName, eventId) is { } book && ProgressOf(eventName) is { } progress
            ? Math.Max(book.GetFullChaptersCount(progress.CurrentLevelNumber), 1)
            : 0;

    /// <summary>Readies a book for a run. A new one is written down at once: by that the next start of the game knows whose bundle to read.</summary>
    public ThematicsEventStorageData TakeUp(EventStorageData run)
    {
        var isNew = ProgressOf(run.EventName)?.EventId != run.EventId;
        var progress = storage.Books.Init(run.EventName, run.EventId);
        if (isNew) storage.Save();
        return progress;
    }

    public void AddCurrentEventNumber(string eventName, int levelCount) =>
        SetCurrentEventNumber(eventName, (ProgressOf(eventName)?.CurrentLevelIndex.Value ?? 0) + levelCount);

    public void SetCurrentEventNumber(string eventName, int levelIndex)
    {
        if (ProgressOf(eventName) is not { } progress) return;
        progress.CurrentLevelIndex.Value = Math.Clamp(levelIndex, 0, GetEventData(eventName, progress.EventId)?.GetAllLevelCount() ?? int.MaxValue);
        storage.Save();
    }

    public void IncreaseChapterNumber()
    {
        Current.ChapterNumber++;
        storage.Save();
    }

    public void IncreaseAttemptsCount()
    {
        Current.AttemptsCount++;
        storage.Save();
    }

    public void SaveStorage()
    {
        storage.Save();
        eventsStorage.Save();
    }

    public virtual void CompleteTutorial()
    {
        storage.Books.IsTutorialCompleted = true;
        storage.Save();
    }

    /// <summary>What the remote settings say of a book now.</summary>
    protected abstract ThematicsEventRemoteData? GetConfiguredData(string eventName);

    int IEventGoal.GetMaxCurrency(string eventName, string eventId) => GetEventData(eventName, eventId)?.GetAllLevelCount() ?? 0;

    ThematicsEventStorageData? ProgressOf(string eventName) => storage.Books.EventBundlesProgress.GetValueOrDefault(eventName);
}
