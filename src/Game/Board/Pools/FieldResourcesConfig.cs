/*
 * Lists the template for each kind of board part, each with a default. The properties can be set
 * only while the object is created, so the choice stays fixed afterwards.
 */
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.Board;

/// <summary>What boards are made of.</summary>
public sealed class FieldResourcesConfig
{
    /// <summary>
    /// An object initializer can replace one template and leave the rest at their defaults. The
    /// interface type admits another template as long as it builds the same component.
    /// </summary>
    public ITemplate<FieldRowItem> Row { get; init; } = Template.Of<RowTemplate>();
    public ITemplate<WordController> Word { get; init; } = Template.Of<WordTemplate>();
    public ITemplate<CellController> Cell { get; init; } = Template.Of<CellTemplate>();
    public ITemplate<Blocker> Blocker { get; init; } = Template.Of<BlockerTemplate>();
    public ITemplate<BombView> Bomb { get; init; } = Template.Of<BombTemplate>();
    public ITemplate<BombMarkerOnScrollView> BombMarker { get; init; } = Template.Of<BombMarkerTemplate>();
    public ITemplate<StickerController> Sticker { get; init; } = Template.Of<StickerTemplate>();
    public ITemplate<WordBlocker> WordBlocker { get; init; } = Template.Of<WordBlockerTemplate>();
    public ITemplate<DynamicCipherBlockerView> DynamicCipherBlocker { get; init; } = Template.Of<DynamicCipherBlockerTemplate>();
    public ITemplate<CellFogWidget> Fog { get; init; } = Template.Of<CellFogTemplate>();
}
