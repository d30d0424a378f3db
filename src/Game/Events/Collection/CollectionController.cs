/*
 * Answers what the player owns by joining the saved items, keyed by picture id, with the
 * configured pictures. The lists start from the configs and look up each id among the saved items,
 * so a saved picture without a config is missing from them, though HasPicture still finds it. The
 * methods that change the saved items call Save right after.
 */
using Zarnock.Game.App;
using Zarnock.Game.Ui.Conditions;

namespace Zarnock.Game.Events;

public sealed class RemoteCollectionConfig : RemoteConfig
{
    public bool IsCollectionAvailable = true;
    public int LevelToAvailable = 6;
}

/// <summary>The pictures that the player has won in events.</summary>
public sealed class CollectionController(
    CollectionStorageModel storage, CollectionPictureConfig pictures, RemoteCollectionConfig config, ICompletedLevelsCountProvider completedLevels)
{
    /// <summary>
    /// Read through storage at each use, so it follows Data if that is replaced.
    /// </summary>
    Dictionary<string, CollectionStorageItem> Owned => storage.Data.PictureCollection;

    public bool IsCollectionAvailable() => config.IsCollectionAvailable && new LevelsCompletedCondition(config.LevelToAvailable, completedLevels).IsAvailable;
    public int GetAvailableLevel() => config.LevelToAvailable;

    public bool HasPicture(string id) => Owned.ContainsKey(id);
    public CollectionStorageItem? GetCollectionPictureStorageItem(string id) => Owned.GetValueOrDefault(id);
    public CollectionPictureItemConfig? GetPictureItemConfig(string id) => pictures.GetPictureItemConfig(id);
    public CollectionPictureItemData? GetCollectionPictureData(string id) => GetPictureItemConfig(id)?.GetItemData();

    /// <summary>In the order of the settings.</summary>
    public List<CollectionStorageItem> GetAllUnlockedCollectionPictures() => OwnedOf(pictures.GetCollectionPictures());

    /// <summary>
    /// EventExpiredEventsChecker keeps the bundle of an event for as long as this list has an item.
    /// </summary>
    public List<CollectionStorageItem> GetAllUnlockedCollectionPicturesByEventType(string eventName) =>
        OwnedOf(pictures.GetCollectionPictures().Where(picture => picture.EventName == eventName));

    /// <summary>The newest first.</summary>
    public List<string> GetUnlockedCollectionPicturesIdsByEventType(string eventName) =>
        [.. GetAllUnlockedCollectionPicturesByEventType(eventName).OrderByDescending(item => item.ReceiveDate).Select(item => item.PictureId)];

    /// <summary>
    /// An item with the same id is replaced, its date included.
    /// </summary>
    public void SaveCollectionPicture(CollectionStorageItem item)
    {
        storage.Data.AddPicture(item);
        storage.Save();
    }

    public void RemovePicture(string id)
    {
        // An id that is not owned changes nothing here, but the storage is saved all the same.
        Owned.Remove(id);
        storage.Save();
    }

    public void ClearStorage()
    {
        Owned.Clear();
        storage.Save();
    }

    /// <summary>
    /// OfType drops the nulls of pictures not owned and keeps the order of the configs.
    /// </summary>
    List<CollectionStorageItem> OwnedOf(IEnumerable<CollectionPictureItemConfig> configs) =>
        [.. configs.Select(picture => GetCollectionPictureStorageItem(picture.Id)).OfType<CollectionStorageItem>()];
}
