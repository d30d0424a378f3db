namespace Zarnock.Game.Events.Albums;

public sealed class AlbumEventScheduleDataProvider(AlbumRemoteDataProvider remote) : GatedEventScheduleDataProvider(EEventCategory.Album)
{
    protected override List<EventScheduleData> GetEventsList() => Schedule.EventScheduleDataListAlbum;

    protected override bool IsAvailable() => remote.IsModuleEnabled && remote.IsEventUnlocked && base.IsAvailable();
}
