using Zarnock.Engine.Loop;
using Zarnock.Game.App;
using Zarnock.Game.Services;

namespace Zarnock.Game.Events.Albums;

/// <summary>Tells what the settings say of the album that is collected now.</summary>
public sealed class AlbumRemoteDataProvider(
    AlbumConfig config, ICompletedLevelsCountProvider completedLevels, EventScheduleRemoteConfig schedule, EventsModuleDataProvider events,
    LocalizationStorageModel localization, AlbumDataModel dataModel, EventsStorageModel storage, GameTime time)
{
    public AlbumRemoteData RemoteData => config.RemoteData;
    public bool IsModuleEnabled => RemoteData.IsEnabled;
    public bool IsEventUnlocked => completedLevels.GetCompletedLevelsCount() >= RemoteData.LevelNumberToUnlock - 1;

    EventStorageData? Run => events.GetEventByName(AlbumModuleConstants.EventName);

    public int GetLevelsCountToUnlock() => Math.Max(RemoteData.LevelNumberToUnlock - 1 - completedLevels.GetCompletedLevelsCount(), 0);

    /// <summary>The calendar has an album for today that is not full yet.</summary>
    public bool HasEventOnDate() => schedule.EventScheduleDataListAlbum.Concat(storage.Data.ForceScheduleEventsList)
        .Any(entry => entry.EventName == AlbumModuleConstants.EventName && entry.IsScheduleOnDate() && !events.IsEventFinished(entry.EventId));

    /// <summary>Null between albums.</summary>
    public AlbumSettings? GetCurrentAlbumSettings() => dataModel.ActiveEventId == "" ? null : GetAlbumSettings(dataModel.ActiveEventId);

    public AlbumSettings? GetAlbumSettings(string eventId) =>
        FindAlbum(eventId) ?? FindAlbum(schedule.EventScheduleDataListAlbum.Find(entry => entry.EventId == eventId)?.CustomData)
        ?? (eventId == dataModel.ActiveEventId ? FindAlbum(dataModel.Data.AlbumId) : null);

    public string GetCurrentAlbumCatalogId() =>
        string.IsNullOrWhiteSpace(RemoteData.CatalogId) ? GetCurrentAlbumSettings()?.CatalogId ?? "" : RemoteData.CatalogId;

    public string GetCurrentAlbumLocalizedName() => GetCurrentAlbumSettings() is { } album
        ? Localize(album.AlbumNameLocalization, $"Can't find album name localization for language {localization.LevelsLanguage}")
        : "";

    public string GetLocalizedCategoryName(AlbumCategorySettings category) => Localize(category.CategoryNameLocalization,
        $"Can't find category localization for language {localization.LevelsLanguage} in category {category.Id} in album {dataModel.ActiveEventId}");

    /// <summary>Its last card may come out of a pack by now.</summary>
    public bool IsCategoryReadyToCollect(AlbumCategorySettings category) =>
        Run is { } run && (time.UtcNow - run.StartDateTime).Days >= category.CompleteCategoryDaysDelay;

    /// <summary>The days of the calendar whose levels bring a pack.</summary>
    public IEnumerable<(DateTime Date, int PackRarity)> GetMonthlyRewards() =>
        from day in GetCurrentAlbumSettings()?.MonthlyLevelsRewardData ?? []
        let date = TimeExtensions.ParseDateTime(day.LevelDate)
        select (date.Year == 1 && Run is { } run ? date.AddYears(run.StartDateTime.Year - 1) : date, day.PackRarity);

    /// <summary>By chapters.</summary>
    public IReadOnlyList<int> GetThematicEventRewards(EEventCategory category)
    {
        if (GetCurrentAlbumSettings() is not { } album) return [];
        if (category is EEventCategory.Thematic or EEventCategory.Solitaire) return album.ThameticsEventRewardedPackRarities;
        if (category is EEventCategory.ThematicForCurrency) return album.ThameticForCurrencyEventRewardedPackRarities;
        ProjectDebug.SendCrashlytics($"Reward for thematic event with category {category} is not supported");
        return [];
    }

    AlbumSettings? FindAlbum(string? id) => RemoteData.AlbumSettings.Find(album => album.Id == id);

    /// <summary>Better a name in another language than none.</summary>
    string Localize(List<LocalizedText> names, string complaint)
    {
        if (names.GetText(localization.LevelsLanguage) is { Length: > 0 } name) return name;
        ProjectDebug.SendCrashlytics(complaint);
        return names.FirstOrDefault()?.Text ?? "";
    }
}
