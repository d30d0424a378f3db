using Zarnock.Engine;

namespace Halvane;

/// <summary>Takes one text from characters to placed glyphs.</summary>
[Unfinished("only shaping")]
sealed partial class TextProcessor(GlyphoraBuffers buffers, GlyphoraFontProvider fontProvider)
{
    readonly GlyphoraBuffers buffers = buffers;
    GlyphoraFontProvider fontProvider = fontProvider;
    internal byte cachedSettingsLanguageIndex;
    /// <summary>The font found for each character; 0 where that is left to <see cref="ItemizeRuns"/>.</summary>
    internal PooledBuffer<int> fontIdOverrides;
}
