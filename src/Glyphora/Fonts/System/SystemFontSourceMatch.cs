namespace Halvane;

/// <summary>Which of the computer's fonts draws a text.</summary>
struct SystemFontSourceMatch
{
    /// <summary>The font file's path.</summary>
    public string? descriptor;
    public string? postScriptName;
    /// <summary>Whoever takes the match disposes it.</summary>
    public IGlyphOutlineSource? glyphOutlineSource;
    /// <summary>Negative to choose the face by what it covers and how well it fits the wanted style.</summary>
    public int faceIndex;
    public int requestedWeight;
    public bool requestedItalic;
    public GlyphoraFont.AxisDefault[]? axes;
    /// <summary>How much of the text the font draws.</summary>
    public int coveredUtf16Length;
    public float scale;

    public static SystemFontSourceMatch Of(string path, int faceIndex, GlyphoraFont.AxisDefault[]? axes, int coveredUtf16Length) => new()
    {
        descriptor = path, faceIndex = faceIndex, axes = axes, coveredUtf16Length = coveredUtf16Length, scale = 1,
    };
}

/// <summary>A face that was read from its file and checked.</summary>
readonly record struct SystemFontMaterializedSource(FontSource FontSource, FaceInfo FaceInfo, IGlyphOutlineSource? GlyphOutlineSource = null);

/// <param name="SourceCount">Fonts that are open.</param>
/// <param name="ActiveSourceCount">Those in use.</param>
/// <param name="RequestCount">Answers that are remembered.</param>
/// <param name="ByteEntryCount">Font files that are open.</param>
public readonly record struct SystemFontMemoryStats(
    int SourceCount, int ActiveSourceCount, int RequestCount, int ByteEntryCount, long RetainedByteCount);
