namespace Halvane;

/// <summary>
/// Order keys for modifiers that work on the same glyphs. What a text looks like follows from them, so they are the same for all texts, whatever a text
/// showed before. Where two modifiers have the same key, the order of the styles decides.
/// </summary>
static class ModifierTurn
{
    // What belongs to a glyph itself comes first, from the inside out: its strokes, its size, its cell, the gap beside it. Both the advances of the shaped
    // text and the faces of the mesh are changed in this order; whoever moves glyphs for an effect has the key 0.
    public const int Media = -1000;
    public const int Weight = -900;
    public const int Slant = -800;
    public const int Script = -700;
    public const int SmallCaps = -600;
    public const int Size = -500;
    public const int Cell = -400;
    public const int Spacing = -300;
    public const int WordSpacing = -200;
    public const int Indent = -100;
    public const int Reading = -50;

    // Letters change first, and only then somebody asks which glyphs the font has for them.
    public const int SpellCase = 0;
    public const int SpellSmallCaps = 1;
    public const int SpellScript = 2;

    // Before each mesh it is settled first what of the text is hidden: all who hide some show it again before any of them hides it anew. Those who add
    // glyphs ask for that.
    public const int ShowText = -2;
    public const int HideText = -1;
    public const int AddGlyphs = 0;

    /// <summary>What is drawn instead of hidden characters. Nobody else takes these for hidden.</summary>
    public const int Substitute = 1;
}
