using Zarnock.Engine.Composition;

namespace Zarnock.Game.Board;

/// <summary>Knows which tag of a level's text brings which mechanic.</summary>
public sealed class FieldMechanicsFactory(Container container)
{
    static readonly Dictionary<string, Type> s_generators = new()
    {
        ["hs"] = typeof(HiddenSymbolGenerator),
        ["hide"] = typeof(AutoHideIndexGenerator),
        ["color"] = typeof(RecolorSymbolGenerator),
        ["block"] = typeof(WordBlockerGenerator),
        ["lock"] = typeof(CellLockerGenerator),
        ["fog"] = typeof(FogIndexGenerator),
        ["blots"] = typeof(DynamicCipherBlockerGenerator),
        ["bomb"] = typeof(CellBombGenerator),
        ["curtain"] = typeof(WordCurtainMechanicsGenerator),
        [CipherSheetController.Tag] = typeof(CipherSheetMechanicsGenerator),
    };

    /// <summary>Null for a tag that brings nothing onto the board.</summary>
    public IFieldMechanicGenerator? Create(string tag) =>
        s_generators.TryGetValue(tag, out var type) ? (IFieldMechanicGenerator)container.Create(type) : null;
}
