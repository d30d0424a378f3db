using System.Runtime.InteropServices;
using System.Text;

namespace Halvane;

// What an editor lays over the document that it shows: a sign in place of every character, the text that is being composed, and looks that come
// from elsewhere than markup.
partial class DocumentWindow
{
    readonly List<AttributeSpan> spans = [];
    readonly List<(int Start, int End)> protectedRanges = [];

    /// <summary>Grows with each change of the overlay; and what it was for the present window.</summary>
    int overlayVersion, shownOverlayVersion;

    int mask = -1;
    char[] maskedChars = [];
    RenderAttributeCollector? attributes;
    Func<int, TextRange?>? findTableAround;

    /// <summary>What is being composed, and the code point of the document that it stands before.</summary>
    char[] composition = [];
    int compositionLength, compositionCodepoint;

    /// <summary>Where the composition stands in the window, and so many units of it.</summary>
    int insertedAt = -1, insertedLength;

    public bool IsMasked => mask >= 0;

    /// <summary>The document has its markup in it, and that isn't shown.</summary>
    public bool RemovesMarkup => attributes is null && !text.Projection.PlainText;

    /// <summary>Looks for a label among all looks that come from elsewhere than markup. The place is one of the document.</summary>
    public bool TryGetLabeled(string label, out TextRange range)
    {
        range = default;
        var all = CollectAttributes();
        if (all.FindIndex(span => span.parameters.Label == label) is not (>= 0 and var index)) return false;
        range = TextRange.Between(Document.CharToCodepointIndex(all[index].start), Document.CharToCodepointIndex(all[index].end));
        return true;
    }

    /// <summary>All looks that come from elsewhere than markup, in places of the document.</summary>
    public List<AttributeSpan> CollectAttributes()
    {
        var all = new List<AttributeSpan>();
        if (mask < 0) attributes?.Invoke(0, Document.CodepointCount, all, []);
        return all;
    }

    /// <param name="maskCodepoint">Shown for every character, or -1.</param>
    /// <param name="codepoint">The composition stands before this code point of the document.</param>
    /// <param name="composed">What is being composed, or nothing.</param>
    public void SetOverlay(int maskCodepoint, int codepoint, ReadOnlySpan<char> composed)
    {
        (mask, compositionCodepoint, compositionLength) = (maskCodepoint, codepoint, composed.Length);
        EnsureChars(ref composition, composed.Length);
        composed.CopyTo(composition);
        if (mask >= 0) MaskComposition();
        overlayVersion++;
    }

    /// <param name="collector">Null lets markup decide.</param>
    /// <param name="findTableAround">Tells where the table begins and ends that goes on at a code point of the document. Null where there are none.</param>
    public void SetAttributes(RenderAttributeCollector? collector, Func<int, TextRange?>? findTableAround)
    {
        (attributes, this.findTableAround) = (collector, findTableAround);
        overlayVersion++;
    }

    public void NotifyChanged()
    {
        overlayVersion++;
        Invalidate();
    }

    void ApplyOverlay()
    {
        if (mask >= 0) Mask();
        (insertedAt, insertedLength) = (-1, 0);
        if (compositionLength > 0 && compositionCodepoint >= CodepointOffset && compositionCodepoint <= CodepointOffset + CodepointCount) InsertComposition();

        spans.Clear();
        protectedRanges.Clear();
        if (attributes is not null)
        {
            attributes(CodepointOffset, CodepointOffset + CodepointCount, spans, protectedRanges);
            if (insertedLength > 0) MakeRoom();
        }
        shownOverlayVersion = overlayVersion;
    }

    int MaskSize => mask > char.MaxValue ? 2 : 1;

    void Mask()
    {
        charCount = FillWithMask(ref maskedChars, CodepointCount);
        (chars, maskedChars) = (maskedChars, chars);
    }

    /// <summary>A secret isn't to be read while an input method puts it together either.</summary>
    void MaskComposition() => compositionLength = FillWithMask(ref composition, UnicodeData.CountCodepoints(composition.AsSpan(0, compositionLength)));

    int FillWithMask(ref char[] target, int codepointCount)
    {
        EnsureChars(ref target, codepointCount * MaskSize);
        var count = 0;
        for (var i = 0; i < codepointCount; i++)
        {
            if (MaskSize == 1) target[count++] = (char)mask;
            else count += new Rune(mask).EncodeToUtf16(target.AsSpan(count));
        }
        return count;
    }

    void InsertComposition()
    {
        var codepoint = compositionCodepoint - CodepointOffset;
        insertedAt = mask >= 0 ? codepoint * MaskSize : (prelude?.Length ?? 0) + Document.CodepointToCharIndex(compositionCodepoint) - CharOffset;
        insertedLength = compositionLength;
        EnsureChars(ref chars, charCount + insertedLength);
        chars.AsSpan(insertedAt, charCount - insertedAt).CopyTo(chars.AsSpan(insertedAt + insertedLength));
        composition.AsSpan(0, insertedLength).CopyTo(chars.AsSpan(insertedAt));
        charCount += insertedLength;

        var added = UnicodeData.CountCodepoints(composition.AsSpan(0, insertedLength));
        for (var i = BlockOf(preludeCodepoints + codepoint) + 1; i <= BlockCount; i++) blockStarts[i] += added;
    }

    /// <summary>Moves the spans behind the composition on. At the start of a list item, also of one in which nothing was written yet, it belongs to that.</summary>
    void MakeRoom()
    {
        foreach (ref var span in CollectionsMarshal.AsSpan(spans))
            (span.start, span.end) = span.start == insertedAt && (span.source is MarkdownListParseRule || span.end == span.start)
                ? (span.start, span.end + insertedLength)
                : Shift(span.start, span.end);
        foreach (ref var range in CollectionsMarshal.AsSpan(protectedRanges)) range = Shift(range.Start, range.End);

        (int, int) Shift(int start, int end) =>
            (start >= insertedAt ? start + insertedLength : start, end > insertedAt ? end + insertedLength : end);
    }
}
