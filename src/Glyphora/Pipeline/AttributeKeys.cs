namespace Halvane;

/// <summary>
/// The names of the values that modifiers give to code points. In all of them 0 means none. What each counts in is the business of the modifier that
/// writes it.
/// </summary>
static class AttributeKeys
{
    public const string Bold = "bold";
    public const string Italic = "italic";
    public const string Variation = "variation";
    public const string Font = "font";
    public const string Language = "language";
    public const string FontFeature = "fontFeature";
    public const string LetterCase = "letterCase";
    public const string SmallCaps = "smallcaps";
    public const string ScriptPosition = "scriptPosition";

    /// <summary>Factors of the text's font size.</summary>
    public const string Size = "size";
    public const string CharacterSpacing = "cspace";
    public const string CharacterWidth = "cwidth";
    public const string WordSpacing = "wspace";

    /// <summary>Set where effects need the outline of a colour glyph.</summary>
    public const string ColorGlyphField = "colorGlyphField";
}
