using System.Text;

namespace Halvane.Tests;

/// <summary>A text that is taken through the pipeline without a component: in Open Sans, one em wide letters being <see cref="Size"/> pixels.</summary>
sealed class LaidText : IDisposable
{
    public const float Size = 100;

    public static readonly GlyphoraFont Font = GlyphoraFont.CreateFontAsset(File.ReadAllBytes(TestFonts.Regular))!;

    public readonly GlyphoraBuffers buffers = new();
    public readonly TextProcessor processor;
    public readonly GlyphoraFontProvider provider;

    public TextProcessSettings settings = new() { layout = LayoutSettings.Default, fontSize = Size, baseDirection = TextDirection.Auto, enableWordWrap = true };

    public LaidText(GlyphoraFont? font = null)
    {
        provider = new(font ?? Font, null);
        processor = new(buffers);
        processor.SetFontProvider(provider);
        buffers.EnsureRentBuffers(0);
    }

    /// <summary>Unbounded until set.</summary>
    public float Width { get => settings.layout.maxWidth; set => settings.layout.maxWidth = value; }

    public LaidText Lay(string text)
    {
        processor.InvalidateFirstPassData();
        processor.EnsureFirstPass(text, settings);
        return LayAgain();
    }

    public LaidText LayAgain()
    {
        processor.EnsureLines(Width, settings.fontSize, settings.enableWordWrap);
        processor.EnsurePositions(settings);
        return this;
    }

    /// <summary>What stands on each line, with the white space at its end.</summary>
    public string[] Lines => [.. buffers.lines.Span.ToArray().Select(line => TextOf(line.range))];

    public string TextOf(TextRange range)
    {
        var text = new StringBuilder();
        foreach (var codepoint in buffers.codepoints.Span.Slice(range.start, range.length)) text.Append(new Rune(codepoint));
        return text.ToString();
    }

    /// <summary>The clusters of a line from left to right.</summary>
    public int[] ClustersOf(int line) => [.. GlyphsOf(line).Select(glyph => glyph.cluster)];

    public PositionedGlyph[] GlyphsOf(int line) =>
        buffers.positionedGlyphs.Span.Slice(buffers.lines[line].glyphStart, buffers.lines[line].glyphCount).ToArray();

    public void Dispose()
    {
        processor.Dispose();
        buffers.EnsureReturnBuffers();
        provider.Dispose();
    }
}
