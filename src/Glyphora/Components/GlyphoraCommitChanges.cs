namespace Halvane;

/// <summary>What observers of a text see change when it is shown anew.</summary>
[Flags]
public enum GlyphoraCommitChanges : byte
{
    None = 0,
    Content = 1,

    /// <summary>Lines and places of glyphs.</summary>
    Layout = 2,

    GlyphGeometry = 4,
    Appearance = 8,
    All = Content | Layout | GlyphGeometry | Appearance,
}
