namespace Halvane;

/// <summary>How broken lines are placed in their box.</summary>
public struct LayoutSettings
{
    /// <summary>Unbounded from <see cref="TextProcessSettings.FloatMax"/> on.</summary>
    public float maxWidth, maxHeight;

    /// <summary>For fonts that don't know their own.</summary>
    public float defaultLineHeight;

    public HorizontalAlignment horizontalAlignment;
    public VerticalAlignment verticalAlignment;
    public TextJustify textJustify;
    public LastLineAlignment lastLineAlignment;

    /// <summary>How far justification may narrow and widen spaces, as factors.</summary>
    public float justifyWordSpaceMin, justifyWordSpaceMax;

    /// <summary>How far it may move characters together and apart, in em.</summary>
    public float justifyCharacterSpaceMin, justifyCharacterSpaceMax;

    /// <summary>How far it may narrow and widen the glyphs themselves, as factors.</summary>
    public float justifyGlyphScaleMin, justifyGlyphScaleMax;

    public TextOverEdge overEdge;
    public TextUnderEdge underEdge;
    public LeadingDistribution leadingDistribution;
    public bool measureTrailingWhitespace;
    public LineHeightMode lineHeightMode;

    /// <summary>The factor of <see cref="LineHeightMode.Scaled"/>.</summary>
    public float lineHeightScale;

    /// <summary>What new texts begin with; the package's settings write it.</summary>
    public static LineHeightMode DefaultLineHeightMode { get; internal set; } = LineHeightMode.Scaled;
    public static float DefaultLineHeightScale { get; internal set; } = 1.4f;

    public static LayoutSettings Default => new()
    {
        maxWidth = TextProcessSettings.FloatMax,
        maxHeight = TextProcessSettings.FloatMax,
        defaultLineHeight = 20,
        justifyWordSpaceMin = 0.8f,
        justifyWordSpaceMax = 1.33f,
        justifyGlyphScaleMin = 1,
        justifyGlyphScaleMax = 1,
        lineHeightMode = DefaultLineHeightMode,
        lineHeightScale = DefaultLineHeightScale,
    };
}
