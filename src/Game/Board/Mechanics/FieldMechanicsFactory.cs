using Zarnock.Engine.Composition;
using Zarnock.Game.Levels;

namespace Zarnock.Game.Board;

/// <summary>Knows which tag of a level's text brings which mechanic. <see cref="LevelTags"/> tells where else a new one is to be known.</summary>
public sealed class FieldMechanicsFactory(Container container)
{
    static readonly Dictionary<string, Type> s_generators = new()
    {
        [LevelTags.Sticker] = typeof(HiddenSymbolGenerator),
        [LevelTags.NoNumbers] = typeof(AutoHideIndexGenerator),
        [LevelTags.Color] = typeof(RecolorSymbolGenerator),
        [LevelTags.Plate] = typeof(WordBlockerGenerator),
        [LevelTags.Lock] = typeof(CellLockerGenerator),
        [LevelTags.Fog] = typeof(FogIndexGenerator),
        [LevelTags.Blots] = typeof(DynamicCipherBlockerGenerator),
        [LevelTags.Bomb] = typeof(CellBombGenerator),
        [LevelTags.Curtain] = typeof(WordCurtainMechanicsGenerator),
        [LevelTags.Sheets] = typeof(CipherSheetMechanicsGenerator),
    };

    /// <summary>Null for a tag that brings nothing onto the board.</summary>
    public IFieldMechanicGenerator? Create(string tag) =>
        s_generators.TryGetValue(tag, out var type) ? (IFieldMechanicGenerator)container.Create(type) : null;
}
