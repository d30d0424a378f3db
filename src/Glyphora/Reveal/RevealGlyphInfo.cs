namespace Halvane;

/// <summary>The glyph that is being drawn, and how far it is revealed.</summary>
public readonly struct RevealGlyphInfo
{
    internal readonly GlyphoraMeshGenerator generator;
    public readonly GlyphoraBase text;
    public readonly int cluster;

    /// <summary>The character, word, line or paragraph that the glyph belongs to.</summary>
    public readonly TextRange unit;

    /// <summary>Which of the <see cref="count"/> units that is, from 0.</summary>
    public readonly int ordinal;
    public readonly int count;

    /// <summary>In units: at 2.5 two are revealed, and half of the third.</summary>
    public readonly float front;
    public readonly bool hiding;

    internal RevealGlyphInfo(GlyphoraBase text, GlyphoraMeshGenerator generator, int cluster, TextRange unit, int ordinal, int count, float front, bool hiding)
    {
        (this.text, this.generator, this.cluster, this.unit) = (text, generator, cluster, unit);
        (this.ordinal, this.count, this.front, this.hiding) = (ordinal, count, front, hiding);
        Progress = Math.Clamp(front - ordinal, 0, 1);
    }

    /// <summary>For trying a handler on a glyph that no modifier reveals. The parameters are the fields above.</summary>
    public RevealGlyphInfo(GlyphoraBase text, GlyphHandle glyph, int cluster, TextRange unit, int ordinal, int count, float front, bool hiding)
        : this(text, glyph.Generator, cluster, unit, ordinal, count, front, hiding) { }

    /// <summary>For changing how the glyph looks.</summary>
    public GlyphHandle Glyph => new(generator);

    /// <summary>0 is hidden and 1 settled, whichever way the glyph goes.</summary>
    public float Progress { get; private init; }

    public RevealGlyphInfo WithProgress(float progress) => this with { Progress = progress };

    public RevealGlyphInfo WithFront(float front) => new(text, generator, cluster, unit, ordinal, count, front, hiding);
}
