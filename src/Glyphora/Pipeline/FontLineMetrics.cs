namespace Halvane;

/// <summary>The heights of a text's first font at a font size, from the baseline up; <see cref="Descender"/> and the other descent are negative.</summary>
readonly record struct FontLineMetrics(
    float Ascender, float Descender, float LineHeight, float CapHeight, float XHeight, float TypoAscent, float TypoDescent)
{
    public static FontLineMetrics Of(GlyphoraFontProvider provider, float fontSize)
    {
        provider.GetLineMetrics(fontSize, out var ascender, out var descender, out var lineHeight);
        provider.GetTypoMetrics(fontSize, out var typoAscent, out var typoDescent);
        return new(ascender, descender, lineHeight, provider.GetCapHeight(fontSize), provider.GetXHeight(fontSize), typoAscent, typoDescent);
    }
}
