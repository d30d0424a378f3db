namespace Halvane;

/// <summary>How modifiers draw the letters at some place of a text: so many times as large as its font size, and so far above the baseline.</summary>
/// <param name="Scale">The factor.</param>
/// <param name="Rise">In the unit of the font size that it was asked for.</param>
readonly record struct LetterForm(float Scale, float Rise)
{
    public static LetterForm At(int cluster, GlyphoraBuffers buffers, GlyphoraFontProvider fonts, int fontId, float fontSize)
    {
        var form = new LetterForm(1, 0);
        if (fonts.GetFont(fontId) is { } font && ValueAt<sbyte>(AttributeKeys.ScriptPosition) is not 0 and var position)
            form = ScriptPositionModifier.FormOf(position, font, fonts.MetricScale(font, fontSize));
        var factor = (ValueAt<byte>(AttributeKeys.SmallCaps) == SmallCapsModifier.Synthesis ? SmallCapsModifier.SynthesisScale : 1)
            * (ValueAt<float>(AttributeKeys.Size) is > 0 and var size ? size : 1);
        return new(factor * form.Scale, factor * form.Rise);

        T ValueAt<T>(string key) where T : struct =>
            buffers.GetAttributeData<PooledArrayAttribute<T>>(key) is { } values && (uint)cluster < (uint)values.Count ? values[cluster] : default;
    }
}
