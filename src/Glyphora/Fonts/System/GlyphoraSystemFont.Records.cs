/*
 * Describes what can be set for a system font on one platform, and how a value left alone is told
 * from one that was given. The two Unset values fill the numbers with marks for "not set", and
 * EnsureResolved compares a platform's config with PlatformConfig.Unset to see whether anything
 * was set there. Start from Unset rather than from default, whose zero for weightClass, for
 * example, counts as given and is written into the face.
 */
namespace Halvane;

public partial class GlyphoraSystemFont
{
    public const int UnsetInt = int.MinValue;
    /// <summary>
    /// NaN fails the test for greater than zero that decides whether a multiplier is used, while
    /// record equality still finds two NaN fields equal, so the comparison with
    /// PlatformConfig.Unset works.
    /// </summary>
    public const float UnsetFloat = float.NaN;

    public enum FontPlatform { Common, Windows, MacOS, Linux, iOS, Android }

    /// <summary>What to believe instead of what the font says of itself.</summary>
    public record struct FaceInfoOverride
    {
        public string? familyName, styleName;
        /// <summary>Negative to keep, 1 for italic.</summary>
        public int italicTriState;
        public int weightClass, unitsPerEm, lineHeight, ascentLine, capLine, meanLine, descentLine;
        public int superscriptOffset, superscriptSize, subscriptOffset, subscriptSize;
        public int underlineOffset, underlineThickness, strikethroughOffset, strikethroughThickness, tabWidth;

        /// <summary>
        /// The two names stay null, which ApplyTo treats like empty ones.
        /// </summary>
        public static FaceInfoOverride Unset => new()
        {
            italicTriState = -1, weightClass = UnsetInt, unitsPerEm = UnsetInt, lineHeight = UnsetInt, ascentLine = UnsetInt, capLine = UnsetInt,
            meanLine = UnsetInt, descentLine = UnsetInt, superscriptOffset = UnsetInt, superscriptSize = UnsetInt, subscriptOffset = UnsetInt,
            subscriptSize = UnsetInt, underlineOffset = UnsetInt, underlineThickness = UnsetInt, strikethroughOffset = UnsetInt,
            strikethroughThickness = UnsetInt, tabWidth = UnsetInt,
        };

        /// <summary>
        /// Writes only what is set, so that overrides can be laid over each other: with a common
        /// weightClass of 400 and a platform's 700 applied after it the face ends at 700, and with
        /// the platform's left unset it keeps 400.
        /// </summary>
        internal readonly void ApplyTo(ref FaceInfo face)
        {
            if (!string.IsNullOrEmpty(familyName)) face.familyName = familyName;
            if (!string.IsNullOrEmpty(styleName)) face.styleName = styleName;
            if (italicTriState >= 0) face.isItalic = italicTriState == 1;
            Apply(weightClass, ref face.weightClass);
            Apply(unitsPerEm, ref face.unitsPerEm);
            Apply(lineHeight, ref face.lineHeight);
            Apply(ascentLine, ref face.ascentLine);
            Apply(capLine, ref face.capLine);
            Apply(meanLine, ref face.meanLine);
            Apply(descentLine, ref face.descentLine);
            Apply(superscriptOffset, ref face.superscriptOffset);
            Apply(superscriptSize, ref face.superscriptSize);
            Apply(subscriptOffset, ref face.subscriptOffset);
            Apply(subscriptSize, ref face.subscriptSize);
            Apply(underlineOffset, ref face.underlineOffset);
            Apply(underlineThickness, ref face.underlineThickness);
            Apply(strikethroughOffset, ref face.strikethroughOffset);
            Apply(strikethroughThickness, ref face.strikethroughThickness);
            Apply(tabWidth, ref face.tabWidth);
        }

        static void Apply(int value, ref int target)
        {
            if (value != UnsetInt) target = value;
        }
    }

    public record struct PlatformConfig
    {
        /// <summary>As the platform's list of fonts shows it; empty for none.</summary>
        public string fontName;
        public int defaultWeight;
        public FaceInfoOverride faceInfo;
        public float sdfDetailMultiplier;
        public int tileSizeOffsetOverride;

        /// <summary>
        /// Equality tells an empty fontName from a null one, so a config with a null name does not
        /// equal Unset even when nothing else is set.
        /// </summary>
        public static PlatformConfig Unset => new()
        {
            fontName = "", defaultWeight = UnsetInt, faceInfo = FaceInfoOverride.Unset, sdfDetailMultiplier = UnsetFloat, tileSizeOffsetOverride = UnsetInt,
        };
    }
}
