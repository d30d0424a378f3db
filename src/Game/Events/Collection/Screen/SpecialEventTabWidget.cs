using Zarnock.Engine.Composition;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Events;

/// <summary>A group for each year in which a picture book or an album gave pictures, the book that gave the latest first.</summary>
public sealed class SpecialEventTabWidget : BaseEventTabWidget
{
    internal EEventCategory[] m_eventCategories = [EEventCategory.Special, EEventCategory.Thematic, EEventCategory.Solitaire, EEventCategory.ThematicForCurrency,
        EEventCategory.Album];

    internal override string EmptyText => "collection.no_books";

    [Inject] CollectionPictureVisualConfig VisualConfig { get; set; } = null!;

    protected override IEnumerable<Node> MakeRows() =>
        from name in m_eventCategories.SelectMany(EventSettingsConfig.GetEventNames)
        let pictures = CollectionController.GetAllUnlockedCollectionPicturesByEventType(name)
        from year in pictures.GroupBy(picture => picture.EventYear)
        orderby pictures.Max(picture => picture.ReceiveDate) descending
        let color = VisualConfig.GetPictureData(name, year.Key).BackgroundColor
        from row in Group(name, EventSettingsConfig.GetTitleKey(name), $"{year.Key}", color, year.Select(picture => Tile(picture.PictureId, name, color)))
        select row;
}
