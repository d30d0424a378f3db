namespace Zarnock.Game.Events;

/// <summary>The pictures that can be won. Events that come in bundles add theirs.</summary>
public sealed class CollectionPictureConfig
{
    internal List<CollectionPictureItemConfig> m_collectionPictures = [];

    public IReadOnlyList<CollectionPictureItemConfig> GetCollectionPictures() => m_collectionPictures;
    public CollectionPictureItemConfig? GetPictureItemConfig(string id) => m_collectionPictures.Find(picture => picture.Id == id);
    public bool HasPictureConfig(string id) => GetPictureItemConfig(id) is not null;
    public bool HasPicturesForEvent(string eventName) => m_collectionPictures.Exists(picture => picture.EventName == eventName);

    /// <summary>A picture that is known stays as it is.</summary>
    public void AddPictureConfig(CollectionPictureItemConfig picture)
    {
        if (!HasPictureConfig(picture.Id)) m_collectionPictures.Add(picture);
    }
}
