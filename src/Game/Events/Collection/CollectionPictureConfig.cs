using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.Ui;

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

public sealed class CollectionPictureItemConfig
{
    /// <summary>Also that of the reward which gives it.</summary>
    public string Id { get; set; } = "";

    public string EventName { get; set; } = "";

    // The names of its files: for the collection, and for the screens of its event.
    public string IllustrationCollectionName { get; set; } = "";
    public string IllustrationEventName { get; set; } = "";

    /// <summary>A term.</summary>
    public string IllustrationTitle { get; set; } = "";

    public Color TitleColor { get; set; } = Kit.Ink;
    public Color BackgroundColor { get; set; } = Kit.CardColor;

    /// <summary>For a picture that is drawn from point to point: the name of its <see cref="LinePicture"/>.</summary>
    public string EventPictureGUID { get; set; } = "";

    public static CollectionPictureItemConfig Of(CollectionPictureItemData data) => new()
    {
        Id = data.Id,
        EventName = data.EventName,
        IllustrationCollectionName = data.IllustrationCollectionName,
        IllustrationEventName = data.IllustrationMainName,
        IllustrationTitle = data.IllustrationTitle,
        TitleColor = data.TitleColor,
        BackgroundColor = data.BackgroundColor,
    };

    public CollectionPictureItemData GetItemData() => new()
    {
        Id = Id,
        EventName = EventName,
        IllustrationCollectionName = IllustrationCollectionName,
        IllustrationMainName = IllustrationEventName,
        IllustrationTitle = IllustrationTitle,
        TitleColor = TitleColor,
        BackgroundColor = BackgroundColor,
    };
}

/// <summary>A picture as bundles and saves tell of it.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CollectionPictureItemData
{
    [MemoryPackOrder(0), JsonProperty("id")] public string Id { get; set; } = "";
    [MemoryPackOrder(1), JsonProperty("event_name")] public string EventName { get; set; } = "";
    [MemoryPackOrder(2), JsonProperty("collection_illustration_name")] public string IllustrationCollectionName { get; set; } = "";
    [MemoryPackOrder(3), JsonProperty("main_illustration_name")] public string IllustrationMainName { get; set; } = "";
    [MemoryPackOrder(4), JsonProperty("illustration_title")] public string IllustrationTitle { get; set; } = "";
    [MemoryPackOrder(5), JsonProperty("illustration_title_color")] public Color TitleColor { get; set; }
    [MemoryPackOrder(6), JsonProperty("illustration_background_color")] public Color BackgroundColor { get; set; }
}
