using Halvane;
using Zarnock.Engine.Scenes;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>A group for each of the events that keep coming back, the fullest first. Each ends with a place for the next picture.</summary>
public sealed class RegularEventTabWidget : BaseEventTabWidget
{
    internal override string EmptyText => "collection.no_events";

    protected override IEnumerable<Node> MakeRows() => EventSettingsConfig.GetEventNames(EEventCategory.Regular)
        .GroupBy(EventSettingsConfig.GetTitleKey,
            (title, names) => (Title: title, Ids: names.SelectMany(CollectionController.GetUnlockedCollectionPicturesIdsByEventType).ToArray()))
        .OrderByDescending(group => group.Ids.Length)
        .SelectMany(group => Group(group.Title, group.Title, "", Kit.Track, group.Ids.Select(id => Tile(id, "", Kit.CardColor))
            .Append(CollectionTiles.Tile(Kit.CardColor, "", Kit.Ink, "collection.coming_soon", CollectionTiles.Blank("question")))));
}
