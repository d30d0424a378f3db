namespace Halvane;

/// <summary>
/// Nothing is markup between two runs of backticks of one length. All that stands there is shown, also line ends: where the backticks have lines of their own, the
/// code has an empty line above and below. No button can make code with it. One can where the text has a <see cref="MarkdownWrapRule"/> with a backtick in its place,
/// but then other markup has its effect in code, too.
/// </summary>
public sealed class CodeSpanRule : ParseRule
{
    /// <summary>Where the last run of each length begins: a search beyond it would go through the whole text for nothing.</summary>
    readonly Dictionary<int, int> lastRuns = [];
    int runEnd;

    /// <summary>Where code begins of which one end isn't in this part of the text.</summary>
    int? cutFrom;

    public override int Priority => int.MaxValue;
    public override bool IsStandalone => true;
    public override bool ProtectsContent => true;
    public override string MarkupTriggers => "`";
    public override string TypingTriggers => "`";

    public override void Reset()
    {
        lastRuns.Clear();
        (runEnd, cutFrom) = (0, null);
    }

    /// <summary>Without its end, code is text: what lies between the backticks has to be read with both.</summary>
    internal override int? UndividedFrom => cutFrom;

    public override int TryMatch(ReadOnlySpan<char> text, int index, PooledList<ParsedRange> results)
    {
        if (text[index] != '`') return index;
        if (lastRuns.Count == 0) FindLastRuns(text[index..], index, lastRuns);
        // A run that found no partner is tried again without its first backtick.
        if (index >= runEnd) runEnd = index + RunLength(text[index..]);
        var length = runEnd - index;
        if (!lastRuns.TryGetValue(length, out var last) || last < runEnd)
        {
            if (length >= 3 && (index == 0 || text[index - 1] == '\n')) cutFrom ??= index;
            return index;
        }

        var close = runEnd;
        while (RunLength(text[close..]) is var run && run != length) close += Math.Max(run, 1);
        if (close >= Walk?.End) cutFrom ??= index;
        results.Add(new(index, runEnd, close, close + length));
        return close + length;
    }

    /// <summary>The backticks to write before and behind a content, which may have some itself: as many as asked for, or more.</summary>
    internal static string MarkerFor(ReadOnlySpan<char> content, int length)
    {
        var runs = new Dictionary<int, int>();
        FindLastRuns(content, 0, runs);
        while (runs.ContainsKey(length)) length++;
        return new('`', length);
    }

    /// <summary>The same for a whole range: where it has lines of its own, other programs want three.</summary>
    internal static string MarkerAround(ReadOnlySpan<char> content) => MarkerFor(content, content is [.., '\n'] ? 3 : 1);

    static void FindLastRuns(ReadOnlySpan<char> text, int offset, Dictionary<int, int> runs)
    {
        for (var i = 0; text[i..].IndexOf('`') is >= 0 and var next;)
        {
            i += next;
            var length = RunLength(text[i..]);
            runs[length] = offset + i;
            i += length;
        }
    }

    static int RunLength(ReadOnlySpan<char> text) => text.IndexOfAnyExcept('`') is >= 0 and var length ? length : text.Length;
}
