using Zarnock.Engine;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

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
