using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Takes one text from characters to placed glyphs. The first pass analyses and shapes it, then lines are broken for a width, and glyphs placed
/// on them. Each step keeps its result until something it depends on changes; all of them write into the text's <see cref="GlyphoraBuffers"/>.
/// </summary>
[Unfinished("shapes and keeps its state; the passes come next")]
sealed partial class TextProcessor : IDisposable
{
    readonly GlyphoraBuffers buffers;
    GlyphoraFontProvider fontProvider = null!;

    /// <summary>The buffers hold a whole first pass.</summary>
    bool hasValidFirstPassData;
    LineHeightCache heightCache = LineHeightCache.Empty;
    bool positionsValid;

    OrderedEvent? parsed, analyzed, shaped, linesBroken, layoutComplete;
    OrderedEvent<TextProcessSettings>? configureSettings;
    OrderedEvent<LineStyleContext>? resolveLineStyle;
    OrderedEvent<LineHeightModeContext>? resolveLineHeight;
    OrderedEvent<LineHeightContext>? calculateLineHeight;

    /// <summary>The fonts come by <see cref="SetFontProvider"/>, before the first text.</summary>
    public TextProcessor(GlyphoraBuffers glyphoraBuffers)
    {
        ArgumentNullException.ThrowIfNull(glyphoraBuffers);
        buffers = glyphoraBuffers;
        UnicodeData.EnsureInitialized();
    }

    public bool HasValidFirstPassData => hasValidFirstPassData;
    public bool HasValidPositionedGlyphs => positionsValid;

    /// <summary>Whether everything the text shows is in the atlases. The text component keeps it.</summary>
    public bool HasValidGlyphsInAtlas { get; set; }

    public float ResultWidth { get; private set; }
    public float ResultHeight { get; private set; }

    /// <summary>The top of the first line's glyphs and the bottom of the last line's.</summary>
    public float FirstLineTop { get; private set; }
    public float LastLineBottom { get; private set; }

    public Rect LayoutBounds { get; set; }

    public ReadOnlySpan<PositionedGlyph> PositionedGlyphs => buffers.positionedGlyphs.Span;

    // What happens in a pass, in this order. An event costs nothing until somebody asks for it.

    /// <summary>The text is there as code points: the moment for modifiers to write their attributes.</summary>
    public OrderedEvent Parsed => parsed ??= new();

    /// <summary>The settings of a pass may still be changed.</summary>
    public OrderedEvent<TextProcessSettings> ConfigureSettings => configureSettings ??= new();

    /// <summary>Directions, scripts and boundaries are known, fonts not yet.</summary>
    public OrderedEvent Analyzed => analyzed ??= new();

    /// <summary>The glyphs are there. Who changes their advances here does so before the lines are broken.</summary>
    public OrderedEvent Shaped => shaped ??= new();

    /// <summary>Who hides text in answer to the lines calls RebreakHidden, and hears this a second time.</summary>
    public OrderedEvent LinesBroken => linesBroken ??= new();
    public OrderedEvent<LineHeightModeContext> OnResolveLineHeight => resolveLineHeight ??= new();
    public OrderedEvent<LineHeightContext> OnCalculateLineHeight => calculateLineHeight ??= new();
    public OrderedEvent<LineStyleContext> OnResolveLineStyle => resolveLineStyle ??= new();

    /// <summary>Every glyph has its place.</summary>
    public OrderedEvent LayoutComplete => layoutComplete ??= new();

    internal byte cachedSettingsLanguageIndex;
    internal PooledBuffer<int> fontIdOverrides;

    public void InvalidateFirstPassData()
    {
        hasValidFirstPassData = false;
        InvalidateLayoutData();
    }

    public void InvalidateLayoutData()
    {
        positionsValid = false;
    }

    public void InvalidatePositionedGlyphs() => positionsValid = false;

    public void Dispose() => fontIdOverrides.Return();

    public GlyphoraFontProvider FontProviderForAtlas => fontProvider;

    public void SetFontProvider(GlyphoraFontProvider provider)
    {
        if (fontProvider != provider) HasValidGlyphsInAtlas = false;
        fontProvider = provider;
    }
}
