/*
 * Freezes the asset's settings so that a core can be built from them later, when the asset may
 * already have changed. CaptureRuntimeSnapshot fills it, copying the lists; Create passes the
 * values to a new core, and ApplyMeasures writes a part of them into a core that already lives.
 */
namespace Halvane;

public partial class GlyphoraFont
{
    /// <summary>The asset's values at one moment, from which its runtime is made later.</summary>
    internal sealed record RuntimeSnapshot
    {
        /// <summary>
        /// The required keyword makes the compiler refuse a snapshot that leaves a value out.
        /// </summary>
        public required FaceInfo faceInfo;
        public required int unitsPerEm;
        public required float fontScale;
        public required bool participatesInNormalization;
        public required float sdfDetailMultiplier;
        public required int tileSizeOffset;
        public required float italicStyle;
        public required int spacingOffset, spaceAdvance;
        public required float fakeBoldWeight;
        public required GlyphOverride[] glyphOverrides;
        public required string name;
        public required AxisDefault[] axisDefaults;
        public required int pixelsPerEm;
        public required bool snapToPixelGrid;

        /// <summary>
        /// The constructor has no parameter for participation in normalization, so the initializer
        /// sets it afterwards.
        /// </summary>
        public Core Create(FontSource source) =>
            new(source, faceInfo, unitsPerEm, fontScale, sdfDetailMultiplier, tileSizeOffset, italicStyle, spacingOffset, fakeBoldWeight,
                glyphOverrides, name, axisDefaults, spaceAdvance, glyphOutlineSource: null, pixelsPerEm, snapToPixelGrid)
            {
                participatesInNormalizationField = participatesInNormalization,
            };

        /// <summary>Sets what may also change while a runtime lives.</summary>
        public void ApplyMeasures(Core core)
        {
            // Goes through the property, which turns a scale that is not above 0 into 1; the
            // others are written as they are. A new measure handled by ApplyRuntimeMetricsChange
            // must be added here too, or it will not reach a living core.
            core.FontScale = fontScale;
            core.spacingOffsetField = spacingOffset;
            core.spaceAdvanceField = spaceAdvance;
            core.fakeBoldWeightField = fakeBoldWeight;
            core.italicStyleField = italicStyle;
            core.participatesInNormalizationField = participatesInNormalization;
            core.snapToPixelGridField = snapToPixelGrid;
        }
    }

    /// <summary>One face of a font file.</summary>
    internal readonly record struct FileFace(FaceInfo faceInfo, int spaceAdvance, bool hasSpaceGlyph, int faceCount);
}
