using System.Numerics;
using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// Says what the characters of a text are: their directions and scripts, and where words, lines and what readers take for one character may end.
/// Paragraphs that the last pass knew are not looked at again.
/// </summary>
sealed class ParagraphAnalyzer(GlyphoraBuffers buffers)
{
    const ulong SeedSalt = 0x9E3779B97F4A7C15;

    [ThreadStatic] static GraphemeClusterBreak[]? graphemeScratch;
    [ThreadStatic] static WordBreakProperty[]? wordScratch;
    [ThreadStatic] static BidiParagraph[]? bidiParagraphScratch;

    readonly ParagraphCache<AnalysisPayload> cache = new();
    BidiParagraphDirection direction;

    public int JobCount => cache.JobCount;

    /// <summary>Turns a text into code points. Surrogates without their other half become replacement characters.</summary>
    public void Read(ReadOnlySpan<char> text)
    {
        buffers.EnsureCodepointCapacity(text.Length);
        var target = buffers.codepoints.data.AsSpan(0, text.Length);
        var count = 0;
        for (var i = 0; i < text.Length;)
        {
            var plain = WidenUpToSurrogate(text[i..], target[count..]);
            (i, count) = (i + plain, count + plain);
            if (i == text.Length) break;
            target[count++] = (int)UnicodeData.DecodeAt(text, i, out var size);
            i += size;
        }
        buffers.codepoints.count = count;
    }

    /// <summary>Copies characters up to the first surrogate, and returns how many there were.</summary>
    static int WidenUpToSurrogate(ReadOnlySpan<char> text, Span<int> target)
    {
        var units = MemoryMarshal.Cast<char, ushort>(text);
        var i = 0;
        for (; i <= units.Length - Vector<ushort>.Count; i += Vector<ushort>.Count)
        {
            var some = new Vector<ushort>(units[i..]);
            if (Vector.LessThanAny(some - new Vector<ushort>(0xD800), new(0x800))) break;
            Vector.Widen(some, out var first, out var second);
            first.As<uint, int>().CopyTo(target[i..]);
            second.As<uint, int>().CopyTo(target[(i + Vector<int>.Count)..]);
        }
        for (; i < units.Length && !char.IsSurrogate(text[i]); i++) target[i] = units[i];
        return i;
    }

    /// <summary>Finds the paragraphs, and makes a job for each that wasn't there in the last pass.</summary>
    public void Begin(TextDirection requested)
    {
        var count = buffers.codepoints.count;
        buffers.bidiLevels.SetCount(count);
        buffers.scripts.SetCount(count);
        buffers.breakOpportunities.SetCount(count + 1);
        buffers.graphemeBreaks.SetCount(count + 1);
        buffers.wordBoundaries.SetCount(count + 1);
        buffers.breakOpportunities[0] = LineBreakType.None;
        buffers.graphemeBreaks[0] = true;
        buffers.wordBoundaries[0] = true;

        SplitParagraphs();
        direction = requested switch
        {
            TextDirection.LeftToRight => BidiParagraphDirection.LeftToRight,
            TextDirection.RightToLeft => BidiParagraphDirection.RightToLeft,
            _ => BidiParagraphDirection.Auto,
        };

        cache.BeginPass(buffers.paragraphs.count);
        var seed = XxHash64.Combine(SeedSalt, (ulong)direction);
        for (var i = 0; i < buffers.paragraphs.count; i++)
        {
            ref var paragraph = ref buffers.paragraphs[i];
            paragraph.analysisHash = XxHash64.Hash(CodepointsOf(paragraph), seed);
            cache.Request(i, paragraph.analysisHash, paragraph.cpCount);
        }
    }

    /// <summary>A paragraph ends with its separator, and there is none after the last one.</summary>
    void SplitParagraphs()
    {
        var tables = UnicodeData.Provider.Tables;
        var codepoints = (ReadOnlySpan<int>)buffers.codepoints.Span;
        var start = 0;
        for (var i = 0; i < codepoints.Length; i++)
        {
            if (codepoints[i] is >= ' ' and < UnicodeData.Delete || tables.GetBidiClass(codepoints[i]) != BidiClass.ParagraphSeparator) continue;
            if (UnicodeData.IsCrlfAt(codepoints, i)) i++;
            AddParagraph(i + 1);
        }
        if (start < codepoints.Length) AddParagraph(codepoints.Length);

        void AddParagraph(int end)
        {
            buffers.paragraphs.Add(new() { cpStart = start, cpCount = end - start });
            start = end;
        }
    }

    /// <summary>Looks at one new paragraph. Jobs may run on any threads.</summary>
    public void RunJob(int job) => cache.Complete(job, Analyze(CodepointsOf(buffers.paragraphs[cache.ParagraphOf(job)])));

    /// <summary>Looks at some text as if it were a paragraph. The caller returns the result.</summary>
    public AnalysisPayload Analyze(ReadOnlySpan<int> codepoints)
    {
        var (tables, length) = (UnicodeData.Provider.Tables, codepoints.Length);
        var payload = new AnalysisPayload
        {
            levels = ArrayPool<byte>.Rent(length),
            scripts = ArrayPool<UnicodeScript>.Rent(length),
            breaks = ArrayPool<LineBreakType>.Rent(length + 1),
            graphemes = ArrayPool<bool>.Rent(length + 1),
            words = ArrayPool<bool>.Rent(length + 1),
        };
        try
        {
            GlyphoraLineBreakBurst.Resolve(codepoints, tables, payload.breaks);
            GlyphoraWordBurst.Resolve(codepoints, tables, Scratch(ref wordScratch, length), payload.words);
            GlyphoraDebug.Increment(ref GlyphoraDebug.Bidi_ProcessCount);
            if (direction != BidiParagraphDirection.RightToLeft && IsPlainLatin(codepoints))
            {
                payload.levels.AsSpan(0, length).Clear();
                payload.scripts.AsSpan(0, length).Fill(UnicodeScript.Latin);
                payload.graphemes.AsSpan(0, length + 1).Fill(true);
                return payload;
            }
            var found = Scratch(ref bidiParagraphScratch, length);
            GlyphoraBidiBurst.Resolve(codepoints, direction, tables, BidiScratch.Get(length), payload.levels, found);
            payload.baseLevel = found[0].baseLevel;
            GlyphoraScriptBurst.Resolve(codepoints, tables, payload.scripts);
            GlyphoraGraphemeBurst.Resolve(codepoints, tables, Scratch(ref graphemeScratch, length), payload.graphemes);
        }
        catch
        {
            payload.Return();
            throw;
        }
        return payload;
    }

    /// <summary>Printable ASCII with a small letter in it, and perhaps a line feed at its end: one direction, one script, no marks.</summary>
    static bool IsPlainLatin(ReadOnlySpan<int> codepoints) =>
        !(codepoints is [.. var line, '\n'] ? line : codepoints).ContainsAnyExceptInRange(' ', '~') && codepoints.ContainsAnyInRange('a', 'z');

    static T[] Scratch<T>(ref T[]? scratch, int length) => scratch?.Length >= length ? scratch : scratch = new T[Math.Max(length, 64)];

    /// <summary>Writes down what is known of all paragraphs, once the jobs have run.</summary>
    public void Finish()
    {
        for (var i = 0; i < buffers.paragraphs.count; i++)
        {
            ref var paragraph = ref buffers.paragraphs[i];
            Write(ref paragraph, cache.Take(i, paragraph.analysisHash, paragraph.cpCount));
        }
        cache.EndPass();
        var isRtl = buffers.paragraphs.count > 0 ? (buffers.paragraphs[0].baseLevel & 1) != 0 : direction is BidiParagraphDirection.RightToLeft;
        buffers.baseDirection = isRtl ? TextDirection.RightToLeft : TextDirection.LeftToRight;
        FindWords();
    }

    public void Abort() => cache.AbortPass();

    /// <summary>Forgets what is known about the paragraphs.</summary>
    public void Clear() => cache.Clear();

    void Write(ref Paragraph paragraph, in AnalysisPayload payload)
    {
        var (start, length) = (paragraph.cpStart, paragraph.cpCount);
        paragraph.baseLevel = payload.baseLevel;
        payload.levels.AsSpan(0, length).CopyTo(buffers.bidiLevels.data.AsSpan(start));
        payload.scripts.AsSpan(0, length).CopyTo(buffers.scripts.data.AsSpan(start));
        payload.breaks.AsSpan(1, length).CopyTo(buffers.breakOpportunities.data.AsSpan(start + 1));
        payload.graphemes.AsSpan(1, length).CopyTo(buffers.graphemeBreaks.data.AsSpan(start + 1));
        payload.words.AsSpan(1, length).CopyTo(buffers.wordBoundaries.data.AsSpan(start + 1));
    }

    /// <summary>Finds the words of scripts that are written without spaces, where there are dictionaries for them.</summary>
    void FindWords()
    {
        var segmentation = SharedPipelineComponents.WordSegmentation;
        if (segmentation.HasSegmenters)
            segmentation.Process(
                buffers.codepoints.Span, buffers.scripts.Span, buffers.breakOpportunities.Span, buffers.wordBoundaries.Span, buffers.graphemeBreaks.Span);
    }

    ReadOnlySpan<int> CodepointsOf(in Paragraph paragraph) => buffers.codepoints.data.AsSpan(paragraph.cpStart, paragraph.cpCount);
}
