namespace Halvane;

/// <summary>Finds the words of scripts written without spaces, with one dictionary for each script.</summary>
public sealed class WordSegmentationProcessor
{
    readonly BestPathSegmenter?[] segmenters = new BestPathSegmenter?[256];

    /// <summary>Scripts that share the dictionary of another included.</summary>
    readonly BestPathSegmenter?[] resolved = new BestPathSegmenter?[256];

    public bool HasSegmenters { get; private set; }

    /// <summary>Grows whenever the dictionaries change.</summary>
    internal int Revision { get; private set; }

    /// <summary>Takes the place of an earlier one for the same script.</summary>
    public void Register(BestPathSegmenter segmenter)
    {
        ArgumentNullException.ThrowIfNull(segmenter);
        segmenters[(int)segmenter.Script] = segmenter;
        HasSegmenters = true;
        Resolve();
    }

    public void Clear()
    {
        Array.Clear(segmenters);
        HasSegmenters = false;
        Resolve();
    }

    void Resolve()
    {
        for (var script = 0; script < resolved.Length; script++)
            resolved[script] = segmenters[script] ?? segmenters[(int)((UnicodeScript)script).CanonicalizeDictionaryScript()];
        Revision++;
    }

    /// <summary>Refines the boundaries of a whole text; the grapheme boundaries may be left empty.</summary>
    public void Process(ReadOnlySpan<int> codepoints, ReadOnlySpan<UnicodeScript> scripts, Span<LineBreakType> lineBreaks,
        Span<bool> wordBoundaries, ReadOnlySpan<bool> graphemeBoundaries)
    {
        for (var i = 0; i < codepoints.Length;)
        {
            var start = i++;
            if (ResolveSegmenter(scripts[start]) is not { } segmenter || !IsWordCharacter(codepoints[start])) continue;
            while (i < codepoints.Length && ResolveSegmenter(scripts[i]) == segmenter && IsWordCharacter(codepoints[i])) i++;
            if (i - start > 1) segmenter.Segment(codepoints, start, i - start, lineBreaks, wordBoundaries, graphemeBoundaries);
        }
    }

    internal bool HasSegmenter(UnicodeScript script) => ResolveSegmenter(script) is not null;

    /// <summary>A letter, mark, number or connector.</summary>
    internal static bool IsWordCharacter(int codepoint) => UnicodeData.GetGeneralCategory(codepoint) < GeneralCategory.Pd;

    BestPathSegmenter? ResolveSegmenter(UnicodeScript script) => resolved[(int)script];
}
