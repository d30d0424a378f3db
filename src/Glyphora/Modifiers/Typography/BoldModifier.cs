/*
 * Stores a wanted weight and mode for each code point and thickens glyphs whose face was realized
 * with synthetic weight. OnApply encodes both into one value. After shaping, the channel widens
 * the advances by the extra thickness; when the mesh is made, it emboldens the quads by the same
 * measure. Both steps take it from ExtraThickness, so the room made matches the strokes drawn.
 */
namespace Halvane;

/// <summary>
/// Makes text heavier. The letters are those of a heavier face if the text's <see cref="GlyphoraBase.FontStack"/> has the font in a family with one, and are
/// thickened otherwise.
/// </summary>
[GenerateParameters]
public partial class BoldModifier : PooledAttributeModifier<ushort>
{
    /// <summary>
    /// RegularWeight stands in for a run whose font can't be found, BoldWeight for a text without a
    /// primary font.
    /// </summary>
    const int BoldWeight = 700, RegularWeight = 400, HeaviestWeight = 1000;
    /// <summary>From regular to bold.</summary>
    const int WeightStep = 300;

    /// <summary>From 1 to 1000, as in CSS; 0 is bold for whatever weight the text's font has.</summary>
    [NumberStateProperty(nameof(MarkTextDirty), Min = 0, Max = HeaviestWeight), Parameter, Essential] int weight;
    [StateProperty(nameof(MarkTextDirty)), Parameter(Parser = nameof(ParseMode)), Essential, Variant("Auto|Synthetic=f|Real=r")] BoldMode mode;

    protected override string AttributeKey => AttributeKeys.Bold;
    private protected override AttributeChannel CreateChannel() => new Channel();

    static bool ParseMode(ReadOnlySpan<char> token, out BoldMode value)
    {
        // Matches tokens of exactly one letter, so "f" is Synthetic but "fake" is Auto. No token
        // is refused.
        value = token switch { ['f' or 'F'] => BoldMode.Synthetic, ['r' or 'R'] => BoldMode.Real, _ => BoldMode.Auto };
        return true;
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        var wanted = Param.Weight.Resolve(this, context);
        // Bold is one step above the primary font's weight, but at least 700: a font of 300 gives
        // 700, one of 600 gives 900.
        if (wanted <= 0)
            wanted = Math.Max(Owner!.FontProvider?.PrimaryFont is { } font ? font.DefaultWeight + WeightStep : BoldWeight, BoldWeight);
        attribute!.FillRange(context.Segment.Range, FontStyleEncoding.EncodeCssWeight(wanted, Param.Mode.Resolve(this, context) switch
        {
            BoldMode.Synthetic => FontStyleEncoding.BoldModeFake,
            BoldMode.Real => FontStyleEncoding.BoldModeRealOnly,
            _ => 0,
        }));
    }

    /// <summary>Thickens the strokes where no face is heavy enough, and makes room for them.</summary>
    sealed class Channel : AttributeChannel<ushort>
    {
        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            Listen(processor.Shaped, OnShaped, ModifierTurn.Weight);
            Listen(generator.onGlyph, OnGlyph, ModifierTurn.Weight);
        }

        void OnShaped()
        {
            var provider = glyphora!.FontProvider!;
            foreach (ref readonly var run in buffers!.shapedRuns.Span)
            {
                var faceWeight = provider.GetFont(run.fontId)?.DefaultWeight ?? RegularWeight;
                // Glyphs without an advance, such as combining marks, must stay at zero or they
                // would push the text apart. The extra is in em, hence the factor of the shaping
                // size.
                for (var i = run.glyphStart; i < run.glyphStart + run.glyphCount; i++)
                    if (buffers.shapedGlyphs[i] is { advanceX: not 0 and var advance, cluster: var cluster } && ExtraThickness(cluster, faceWeight) is > 0 and var extra)
                        buffers.SetAdvance(i, advance + buffers.shapingFontSize * extra);
            }
        }

        void OnGlyph()
        {
            var generator = Generator;
            // Colour glyphs have no strokes to thicken.
            if (generator.font!.IsColor) return;
            var thickness = ExtraThickness(generator.currentCluster, generator.font.DefaultWeight);
            if (thickness > 0) generator.ApplyFontFakeBold(generator.faceBaseIdx, generator.Uvs0[generator.faceBaseIdx].W, thickness);
        }

        /// <summary>In em.</summary>
        float ExtraThickness(int cluster, int faceWeight)
        {
            // Zero means that no bold range covers the cluster.
            var encoded = ValueAt(cluster);
            // Without the SyntheticWeight flag nothing is added, even if the face is lighter than
            // wanted.
            if (encoded == 0 || (uint)cluster >= (uint)buffers!.fontStyleRealizations.count
                || ((FontStyleRealization)buffers.fontStyleRealizations[cluster] & FontStyleRealization.SyntheticWeight) == 0) return 0;
            // A weight recorded for this cluster is preferred to the font's default.
            if ((uint)cluster < (uint)buffers.fontStyleWeights.count && buffers.fontStyleWeights[cluster] is > 0 and var known) faceWeight = known;
            // From 400 to 700 is one full step, giving EmboldenRatio; from 400 to 500 is a third
            // of it, which integer division would lose. A face that is already heavy enough gives
            // 0.
            return Math.Max(0, (FontStyleEncoding.DecodeCssWeight(encoded) - faceWeight) / (float)WeightStep) * FontStyleEncoding.EmboldenRatio;
        }
    }
}
