/*
 * Carries the description of a picture in two formats: MemoryPack goes by the order numbers, JSON
 * by the property names. CollectionPictureItemConfig converts to and from it.
 */
using MemoryPack;
using Newtonsoft.Json;
using Zarnock.Engine;
using Zarnock.Game.Ui;

namespace Zarnock.Game.Events;

/// <summary>A picture as bundles and saves tell of it.</summary>
[MemoryPackable(GenerateType.VersionTolerant)]
public sealed partial class CollectionPictureItemData
{
    /// <summary>
    /// Saved data is read by these numbers, so a member keeps its own and a new one takes a free
    /// one, such as 7.
    /// </summary>
    [MemoryPackOrder(0), JsonProperty("id")] public string Id { get; set; } = "";
    [MemoryPackOrder(1), JsonProperty("event_name")] public string EventName { get; set; } = "";
    [MemoryPackOrder(2), JsonProperty("collection_illustration_name")] public string IllustrationCollectionName { get; set; } = "";
    /// <summary>
    /// Called IllustrationEventName in CollectionPictureItemConfig.
    /// </summary>
    [MemoryPackOrder(3), JsonProperty("main_illustration_name")] public string IllustrationMainName { get; set; } = "";
    [MemoryPackOrder(4), JsonProperty("illustration_title")] public string IllustrationTitle { get; set; } = "";
    [MemoryPackOrder(5), JsonProperty("illustration_title_color")] public Color TitleColor { get; set; } = Kit.Ink;
    [MemoryPackOrder(6), JsonProperty("illustration_background_color")] public Color BackgroundColor { get; set; } = Kit.CardColor;
}
