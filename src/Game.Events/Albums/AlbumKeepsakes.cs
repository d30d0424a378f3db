using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Events.Albums;

/// <summary>What stays of an album that has closed: its full pages hang in the collection.</summary>
public sealed class AlbumKeepsakes(
    AlbumDataModel model, AlbumRemoteDataProvider remote, CollectionPictureConfig pictures, CollectionController collection, EventScheduleRemoteConfig schedule, GameTime time)
    : IPreLoadInit, IDisposable
{
    public int Order => 0;

    /// <summary>Those of earlier albums included.</summary>
    public int FullPagesCount => Pages.Count(page => model.IsCategoryCollected(page) || collection.HasPicture(IdOf(page)));

    List<AlbumCategorySettings> Pages => remote.GetCurrentAlbumSettings()?.CategoriesSettings ?? [];

    public void PostLoadInit()
    {
        UpdateTitles();
        Terms.Changed.Add(UpdateTitles);
    }

    public void Dispose() => Terms.Changed.Remove(UpdateTitles);

    /// <summary>Before the album is forgotten. A page that was filled in an earlier one keeps its date.</summary>
    public void Keep()
    {
        var start = schedule.GetEventById(model.ActiveEventId)?.GetParsedStartTime() ?? default;
        // A new player's first event begins on no date.
        var year = (start == default ? time.UtcNow : start).Year;
        foreach (var page in Pages.Where(page => model.IsCategoryCollected(page) && !collection.HasPicture(IdOf(page))))
            collection.SaveCollectionPicture(new() { PictureId = IdOf(page), ReceiveDate = time.UtcNow, EventYear = year });
    }

    static string IdOf(AlbumCategorySettings page) => $"album-{page.Id}";

    void UpdateTitles()
    {
        foreach (var page in remote.RemoteData.AlbumSettings.SelectMany(album => album.CategoriesSettings))
        {
            var id = IdOf(page);
            pictures.AddPictureConfig(new() { Id = id, EventName = AlbumModuleConstants.EventName, IllustrationCollectionName = id, IllustrationEventName = id });
            pictures.GetPictureItemConfig(id)!.IllustrationTitle = remote.GetLocalizedCategoryName(page);
        }
    }
}
