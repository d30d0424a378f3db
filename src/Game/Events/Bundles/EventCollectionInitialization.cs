namespace Zarnock.Game.Events;

// At each start, what was kept is made known again.

sealed class EventCollectionInitialization(BundleLoaderStorageModel storage, CollectionPictureVisualConfig visuals, CollectionPictureConfig pictures)
    : IEventConfigInitialization
{
    public void InitializeConfig()
    {
        visuals.AddPictureData(storage.Data.CollectionPictureVisualDataList);
        foreach (var data in storage.Data.CollectionPictureItemDataList) pictures.AddPictureConfig(CollectionPictureItemConfig.Of(data));
    }
}
