namespace Halvane;

/// <summary>
/// Takes one text from characters to placed glyphs. Each step keeps its result until something that it depends on changes, and writes it into the
/// text's <see cref="GlyphoraBuffers"/>:
/// <list type="number">
/// <item><see cref="EnsureFirstPass"/>: what the characters are (<see cref="ParagraphAnalyzer"/>), who draws them (<see cref="CharacterFonts"/>), and
/// their glyphs (<see cref="ParagraphShaper"/>);</item>
/// <item><see cref="EnsureLines"/>: lines for a width (<see cref="LineBreaker"/>), with boxes such as tables inside (<see cref="BlockFlow"/>);</item>
/// <item><see cref="EnsurePositions"/>: the heights of the lines (<see cref="LineHeights"/>), and the place of each glyph (<see cref="TextLayout"/>).</item>
/// </list>
/// <see cref="FindOptimalFontSizeCore"/> goes through the last two to find the size that fits a box. Of a changed text, only new paragraphs are
/// analysed and shaped, and of a long one with a few new words only these (<see cref="TextEdit"/>).
/// </summary>
sealed partial class TextProcessor : IDisposable
{
    readonly GlyphoraBuffers buffers;
    readonly ParagraphAnalyzer analyzer;
    internal readonly CharacterFonts fonts;
    readonly ParagraphShaper shaper;
    readonly HiddenLayout hidden;
    readonly BlockFlow blocks;
    readonly LineHeights heights;

    /// <summary>The buffers hold a whole first pass.</summary>
    bool hasValidFirstPassData;

    OrderedEvent? parsed, spelled, analyzed, shaped, breakingLines, linesBroken, layoutComplete;
    OrderedEvent<TextProcessSettings>? configureSettings;
    OrderedEvent<LineStyleContext>? resolveLineStyle;

    /// <summary>The fonts come by <see cref="SetFontProvider"/>, before the first text.</summary>
    public TextProcessor(GlyphoraBuffers glyphoraBuffers)
    {
        ArgumentNullException.ThrowIfNull(glyphoraBuffers);
        buffers = glyphoraBuffers;
        analyzer = new(buffers);
        fonts = new(buffers);
        shaper = new(buffers, fonts);
        hidden = new(buffers);
        blocks = new(buffers);
        heights = new(buffers, fonts, hidden);
        UnicodeData.EnsureInitialized();
    }

    public bool HasValidFirstPassData => hasValidFirstPassData;

    /// <summary>Whether everything the text shows is in the atlases. The text component keeps it.</summary>
    public bool HasValidGlyphsInAtlas { get; set; }

    // What happens in a pass, in this order. An event costs nothing until somebody asks for it.

    /// <summary>The text is there as code points: the moment for modifiers to write their attributes.</summary>
    public OrderedEvent Parsed => parsed ??= new();

    /// <summary>All attributes are written. Who shows other letters puts them into the buffers now, before anybody looks at them.</summary>
    public OrderedEvent Spelled => spelled ??= new();

    /// <summary>The settings of a pass may still be changed.</summary>
    public OrderedEvent<TextProcessSettings> ConfigureSettings => configureSettings ??= new();

    /// <summary>Directions, scripts and boundaries are known, fonts not yet.</summary>
    public OrderedEvent Analyzed => analyzed ??= new();

    /// <summary>The glyphs are there. Who changes their advances does so now, before the lines are broken.</summary>
    public OrderedEvent Shaped => shaped ??= new();

    /// <summary>Lines are about to be broken for a box: who goes by its width sets <see cref="GlyphoraBuffers.startMargins"/> now.</summary>
    public OrderedEvent BreakingLines => breakingLines ??= new();

    /// <summary>Who hides text in answer to the lines calls <see cref="RebreakHidden"/>, and hears this a second time.</summary>
    public OrderedEvent LinesBroken => linesBroken ??= new();
    public OrderedEvent<LineHeightModeContext> OnResolveLineHeight => heights.Resolving;
    public OrderedEvent<LineHeightContext> OnCalculateLineHeight => heights.Calculating;
    public OrderedEvent<LineStyleContext> OnResolveLineStyle => resolveLineStyle ??= new();

    /// <summary>Every glyph has its place.</summary>
    public OrderedEvent LayoutComplete => layoutComplete ??= new();

    public GlyphoraFontProvider FontProviderForAtlas => fonts.Provider;

    public void SetFontProvider(GlyphoraFontProvider provider)
    {
        if (fonts.Provider == provider) return;
        fonts.Provider = provider;
        HasValidGlyphsInAtlas = false;
        ForgetPlainPass();
    }

    public void Dispose()
    {
        ReleaseParagraphCaches();
        fonts.ids.Return();
        hidden.Return();
        forcedCpWidths.Return();
        blocks.Return();
        paragraphDemands.Return();
        parsed?.Release();
        spelled?.Release();
        analyzed?.Release();
        shaped?.Release();
        breakingLines?.Release();
        linesBroken?.Release();
        layoutComplete?.Release();
        configureSettings?.Release();
        resolveLineStyle?.Release();
        heights.Release();
    }
}
