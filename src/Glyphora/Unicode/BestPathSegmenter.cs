namespace Halvane;

/// <summary>
/// Splits text written without spaces into the words of a dictionary that cost least together; of equal ways, the one that starts
/// with the longer word. What starts no word is one stretch, or in Han single characters.
/// </summary>
public sealed class BestPathSegmenter
{
    const int UnknownCost = 255;

    /// <summary>Sums stop here, so that none overflows.</summary>
    const int MaxCost = 0x1FFFFFFF;

    readonly Lazy<DoubleArrayTrie> words;
    readonly bool groupUnknown;

    public BestPathSegmenter(DoubleArrayTrie trie, UnicodeScript script) :
        this(new Lazy<DoubleArrayTrie>(trie ?? throw new ArgumentNullException(nameof(trie))), script) { }

    /// <summary>Leaves the words alone until the first text that needs them: most players never see one.</summary>
    internal BestPathSegmenter(Lazy<DoubleArrayTrie> words, UnicodeScript script) =>
        (this.words, Script, groupUnknown) = (words, script, script != UnicodeScript.Han);

    public UnicodeScript Script { get; }

    /// <summary>
    /// Moves the word boundaries inside a run to where its words end and lets lines end there, except in Han, where they may anyway.
    /// </summary>
    public void Segment(ReadOnlySpan<int> codepoints, int start, int length, Span<LineBreakType> lineBreaks, Span<bool> wordBoundaries,
        ReadOnlySpan<bool> graphemeBoundaries)
    {
        var bestCost = ArrayPool<int>.Rent(length + 1);
        var bestNext = ArrayPool<int>.Rent(length + 1);
        try
        {
            FindBestPath(codepoints.Slice(start, length), bestCost, bestNext);
            // From here on the costs are marks: where a word ends, or an unknown stretch.
            var ends = bestCost.AsSpan(0, length);
            MarkPath(bestNext, ends);
            for (var k = 1; k < length; k++)
            {
                var at = start + k;
                var isBoundary = ends[k] == WordEnd || ends[k] == UnknownEnd && wordBoundaries[at];
                wordBoundaries[at] = isBoundary && (graphemeBoundaries.IsEmpty || graphemeBoundaries[at]);
                if (wordBoundaries[at] && groupUnknown && lineBreaks[at] == LineBreakType.None) lineBreaks[at] = LineBreakType.Optional;
            }
        }
        finally
        {
            ArrayPool<int>.Return(bestCost);
            ArrayPool<int>.Return(bestNext);
        }
    }

    const int UnknownEnd = 1;
    const int WordEnd = 2;

    /// <summary>For each place, from the last one back, where the best segment that starts there ends; negated bits for an unknown one.</summary>
    void FindBestPath(ReadOnlySpan<int> run, Span<int> bestCost, Span<int> bestNext)
    {
        var trie = words.Value;
        bestCost[run.Length] = 0;
        bestNext[run.Length] = run.Length;
        for (var p = run.Length - 1; p >= 0; p--)
        {
            var (cost, next) = (int.MaxValue, 0);
            var state = 0;
            for (var end = p + 1; end <= run.Length && (state = trie.Traverse(state, run[end - 1])) >= 0; end++)
            {
                if (!trie.IsWordEnd(state)) continue;
                var total = AddCosts(trie.GetWordCost(state), bestCost[end]);
                if (total <= cost) (cost, next) = (total, end);
            }
            if (next == 0)
                (cost, next) = groupUnknown && p + 1 < run.Length && bestNext[p + 1] < 0
                    ? (bestCost[p + 1], bestNext[p + 1])
                    : (AddCosts(UnknownCost, bestCost[p + 1]), ~(p + 1));
            (bestCost[p], bestNext[p]) = (cost, next);
        }
    }

    static int AddCosts(int a, int b) => (int)Math.Min((long)a + b, MaxCost);

    static void MarkPath(ReadOnlySpan<int> bestNext, Span<int> ends)
    {
        ends.Clear();
        for (var p = 0; ;)
        {
            var next = bestNext[p];
            var end = next < 0 ? ~next : next;
            if (end <= p || end > ends.Length) throw new InvalidOperationException("Dictionary segmentation produced an invalid path.");
            if (end == ends.Length) return;
            ends[end] = next < 0 ? UnknownEnd : WordEnd;
            p = end;
        }
    }
}
