using System.Numerics;

namespace Halvane;

/// <summary>
/// Shows a document in a text. Of a long one, only the blocks around what is seen are put together as the text to process. They are kept until the
/// viewport leaves them: scrolling moves what is drawn.
/// </summary>
sealed partial class DocumentWindow : IDisposable
{
    /// <summary>So many blocks before the visible ones may be taken in to begin with a paragraph.</summary>
    const int MaxParagraphLookback = 16;

    /// <summary>More than any screen shows. Only characters that take no room get there, and what stands behind so many is not looked for.</summary>
    const int MaxCodepoints = 1 << 18;

    /// <summary>Lines that are taken for visible before there is a viewport.</summary>
    const int LinesWithoutViewport = 4;

    readonly GlyphoraBase text;
    readonly OpenMarkup openMarkup;

    int documentVersion;
    ScanProfile? profile;

    // The text to process: first the markup that is open there, then the characters of the blocks.
    char[] chars = [];
    int charCount;
    string? prelude;
    int preludeCodepoints;

    /// <summary>Where markup is opened that goes on behind the window and is closed there. An editor that reveals markup shows what is never closed as text.</summary>
    List<int> closedBehind = [];

    /// <summary>The blocks that may come into view. Those around them are there to be read with them, and may be cut within something else.</summary>
    (int First, int Last) viewable;

    /// <summary>The code point of the text at which each block begins, and where the last one ends.</summary>
    PooledBuffer<int> blockStarts;

    public DocumentWindow(GlyphoraBase text, Rope document, bool isOwned, DocumentOrigin origin)
    {
        (this.text, Document, IsOwned, Origin) = (text, document, isOwned, origin);
        openMarkup = new(document);
        document.BlockEdited += OnBlockEdited;
        document.Edited += OnEdited;
    }

    public Rope Document { get; }
    public DocumentOrigin Origin { get; }

    /// <summary>The document is disposed along with this.</summary>
    public bool IsOwned { get; set; }

    /// <summary>Only a part of the document is there.</summary>
    public bool IsWindowed { get; private set; }

    /// <summary>What ranges that code sets refer to; null where the text that is processed is all there is, or mustn't be told.</summary>
    public Rope? WholeText => IsWindowed && mask < 0 ? Document : null;

    /// <summary>-1 before there is a window.</summary>
    public int FirstBlock { get; private set; } = -1;
    public int BlockCount => blockStarts.count - 1;

    /// <summary>Where the window begins in the document, and how many code points of it are in it.</summary>
    public int CharOffset { get; private set; }
    public int CodepointOffset { get; private set; }
    public int CodepointCount { get; private set; }

    /// <summary>Where the first block stands; its left edge within its line, as far as lines don't wrap.</summary>
    public double Top { get; private set; }
    public double Left { get; private set; }

    ReadOnlySpan<char> Characters => chars.AsSpan(0, charCount);

    public void Dispose()
    {
        Document.BlockEdited -= OnBlockEdited;
        Document.Edited -= OnEdited;
        SetGreeked(false);
        blockStarts.Return();
        index.Return();
        if (IsOwned) Document.Dispose();
    }

    /// <summary>Has the next frame look whether this is still the window to show.</summary>
    public void Invalidate() => text.MarkDirty(GlyphoraDirty.Text, GlyphoraCommitChanges.All, resolveSource: false);

    /// <summary>Makes the text ready to be processed: puts another window together if this one won't do.</summary>
    public void Refresh()
    {
        var (box, viewport) = (text.GetPaddedRect(), text.Viewport);
        ApplyScanProfile();
        UpdateEstimate(box);
        DecideGreeking();
        var wasWindowed = IsWindowed;
        IsWindowed = IsGreeked || Document.CharCount > GlyphoraSettings.VirtualizationThreshold;
        viewport.Adopt(box);
        viewport.ApproachSought();

        var (first, last) = (0, Document.BlockCount - 1);
        if (IsGreeked) first = last = Document.BlockAtY(viewport.Top);
        else if (IsWindowed)
        {
            var (seen, around) = (SelectBlocks(ShownBand, viewport.Local.Width), SelectBlocks(Widen(ShownBand), viewport.Local.Width));
            // A line that isn't wrapped may begin in what is seen and go on in blocks further down than all that is around.
            (first, last) = (Math.Min(seen.First, around.First), Math.Max(seen.Last, around.Last));
        }
        var isCurrent = FirstBlock >= 0 && IsWindowed == wasWindowed && documentVersion == Document.Version && overlayVersion == shownOverlayVersion
            && (IsWindowed ? CoversViewport() : FirstBlock == 0 && BlockCount == Document.BlockCount) && prelude == OpenMarkupBefore(FirstBlock);
        if (isCurrent) viewport.UpdateOffset();
        else
        {
            viewable = (first, last);
            if (IsWindowed && !IsGreeked) TakeInWhole(ref first, ref last);
            Materialize(first, last);
        }
    }

    /// <summary>Takes in the blocks from which, and up to which, something goes on in the others.</summary>
    void TakeInWhole(ref int first, ref int last)
    {
        (first, last) = (StartFor(first), EndFor(last));
        if (StartFor(first) == first) viewable.First = first;
        if (EndFor(last) == last) viewable.Last = last;
    }

    int StartFor(int block) => MarkupReader is { } reader ? openMarkup.StartFor(block, reader)
        : FindTableAt(block) is not var (first, last) ? block
        : last - first <= OpenMarkup.MostUndivided ? first : block - 1;

    int EndFor(int block) => MarkupReader is { } reader ? openMarkup.EndFor(block, reader)
        : FindTableAt(block + 1) is not var (first, last) ? block
        : last - first <= OpenMarkup.MostUndivided ? last : block + 1;

    /// <summary>The blocks of the table that goes on where a block begins. Of a longer one than can be laid out, a row may be cut there.</summary>
    (int First, int Last)? FindTableAt(int block) =>
        block > 0 && block < Document.BlockCount && findTableAround?.Invoke(Document.BlockCodepointStart(block)) is { } table
            ? (Document.BlockAtCodepoint(table.start, out _), Document.BlockAtCodepoint(table.End - 1, out _)) : null;

    /// <summary>Whether everything that is seen is in the window.</summary>
    public bool CoversViewport()
    {
        if (FirstBlock < 0 || Greeks(text.ProjectedEmPixels()) != IsGreeked) return false;
        if (IsGreeked) return CoversGreeked();
        var (first, last) = SelectBlocks(ShownBand, text.Viewport.Local.Width);
        return first >= viewable.First && last <= viewable.Last;
    }

    /// <summary>There is a window, and the document still what it was then.</summary>
    public bool IsCurrent => FirstBlock >= 0 && documentVersion == Document.Version;

    /// <summary>Whether a code point of the document is in the window, and that is current.</summary>
    public bool Holds(int codepoint) => IsCurrent && codepoint >= CodepointOffset && codepoint <= CodepointOffset + CodepointCount;

    /// <summary>Reads the window's markup.</summary>
    public void Parse(AttributeParser parser)
    {
        if (attributes is not null) parser.ParseAttributed(Characters, spans, protectedRanges);
        else parser.Parse(Characters, InWindow(text.Projection), prelude?.Length ?? 0);
    }

    /// <summary>An editor says what it wants revealed in places of the whole document.</summary>
    ParseProjection InWindow(ParseProjection projection)
    {
        if (closedBehind.Count > 0) projection = projection with { IsClosedBehind = IsClosedBehind };
        if (projection.RevealStart < 0) return projection;
        var start = prelude?.Length ?? 0;
        return projection with
        {
            RevealStart = projection.RevealEnd < CharOffset ? -1 : start + Math.Max(0, projection.RevealStart - CharOffset),
            RevealEnd = start + projection.RevealEnd - CharOffset,
        };
    }

    bool IsClosedBehind(int openEnd)
    {
        if (openEnd < 0) return closedBehind.Contains(OpenMarkup.Table);
        var behindPrelude = openEnd - (prelude?.Length ?? 0);
        return (behindPrelude > 0 ? CharOffset + behindPrelude : openMarkup.PlaceOf(FirstBlock, openEnd)) is { } place && closedBehind.Contains(place);
    }

    /// <summary>A part of the document as it is shown.</summary>
    public string GetText(int start, int end)
    {
        if (start >= end) return "";
        // Another text that shows the same document may have had it look for other markup since.
        ApplyScanProfile();
        var (first, last) = (Document.BlockAtCodepoint(start, out _), Document.BlockAtCodepoint(end - 1, out _));
        var hasMarkup = false;
        for (var i = first; i <= last; i++) hasMarkup |= (Document.BlockFlags(i) & TextBlockFlags.ParseTriggers) != 0;
        if (text.AttributeParser is not { } parser || !hasMarkup) return Document.GetCodepointRange(start, end - start);

        first = openMarkup.StartFor(first, parser);
        var open = openMarkup.Before(first, parser);
        var (from, offset) = (Document.BlockCharStart(first), open?.Length ?? 0);
        var length = Document.BlockCharStart(last) + Document.BlockCharCount(last) - from;
        var buffer = ArrayPool<char>.Rent(offset + length);
        try
        {
            open?.CopyTo(buffer);
            Document.CopyChars(from, length, buffer.AsSpan(offset));
            return parser.GetRenderedText(
                buffer.AsSpan(0, offset + length), offset + Document.CodepointToCharIndex(start) - from, offset + Document.CodepointToCharIndex(end) - from);
        }
        finally
        {
            ArrayPool<char>.Return(buffer);
        }
    }

    void OnBlockEdited(int block)
    {
        openMarkup.ForgetFrom(block);
        if (Origin is DocumentOrigin.External) Invalidate();
    }

    void OnEdited(EditShape edit)
    {
        text.AttributeParser?.FollowEdit(edit);
        text.Viewport.Follow(edit);
        if (Origin is DocumentOrigin.External) text.NotifyRopeEdited(edit);
    }

    /// <summary>Has the document know where markup can begin.</summary>
    void ApplyScanProfile()
    {
        profile ??= new();
        profile.SetTriggers(text.ScanTriggers);
        if (profile.SameClasses(Document.Profile)) return;
        Document.Profile = profile;
        profile = null;
    }

    /// <summary>Null where markup that was opened before the window doesn't matter.</summary>
    AttributeParser? MarkupReader => IsWindowed && attributes is null && mask < 0 ? text.AttributeParser : null;

    string? OpenMarkupBefore(int block) => MarkupReader is { } reader ? openMarkup.Before(block, reader) : null;

    /// <summary>What is seen, in the document.</summary>
    (double Top, double Bottom) ShownBand
    {
        get
        {
            var viewport = text.Viewport;
            if (!viewport.IsKnown || !(viewport.Local.Height > 0)) return (viewport.Top, viewport.Top + LinesWithoutViewport * text.StrutLineHeight);
            return (viewport.Top + (viewport.Local.YMax - viewport.Shown.YMax), viewport.Top + (viewport.Local.YMax - viewport.Shown.YMin));
        }
    }

    static (double Top, double Bottom) Widen((double Top, double Bottom) band)
    {
        var margin = (band.Bottom - band.Top) / 2;
        return (band.Top - margin, band.Bottom + margin);
    }

    (int First, int Last) SelectBlocks((double Top, double Bottom) band, float width)
    {
        var first = Document.BlockAtY(Math.Max(0, band.Top));
        var last = Math.Max(first, Document.BlockAtY(band.Bottom));
        if (text.WordWrap) first = StartOfParagraph(first);
        else (first, last) = SelectAcross(first, last, width);
        var limit = Document.BlockCodepointStart(first) + MaxCodepoints;
        return (first, limit < Document.BlockCodepointStart(last) ? Document.BlockAtCodepoint(limit, out _) : last);
    }

    /// <summary>The block itself when that is too far back.</summary>
    int StartOfParagraph(int block)
    {
        for (var i = block; i >= Math.Max(0, block - MaxParagraphLookback); i--)
            if (Document.BlockStartsParagraph(i)) return i;
        return block;
    }

    /// <summary>Blocks of one long line lie side by side: takes those in view.</summary>
    (int First, int Last) SelectAcross(int first, int last, float width)
    {
        var start = first;
        while (!Document.BlockStartsParagraph(start)) start--;
        if (start == first && Document.BlockEndsParagraph(first)) return (first, last);

        var (from, to) = (text.Viewport.Left - width / 2, text.Viewport.Left + width + width / 2);
        var (firstVisible, lastVisible) = (-1, -1);
        for (var i = start; i < Document.BlockCount; i++)
        {
            var left = Document.BlockLeftInParagraph(i);
            if (left + Document.BlockWidth(i) >= from && (Document.BlockSeparatorCount(i) > 0 ? 0 : left) <= to)
            {
                if (firstVisible < 0) firstVisible = i;
                lastVisible = i;
            }
            if (Document.BlockEndsParagraph(i)) break;
        }
        if (firstVisible < 0) return (first, last);
        if (firstVisible < first || Document.BlockTop(firstVisible) <= Document.BlockTop(first)) first = firstVisible;
        return (first, Math.Max(last, lastVisible));
    }

    void Materialize(int first, int last)
    {
        prelude = OpenMarkupBefore(first);
        closedBehind = text.Projection.StripCompleted && MarkupReader is { } reader ? openMarkup.FindClosedFrom(last + 1, reader) : [];
        documentVersion = Document.Version;
        (CharOffset, CodepointOffset) = (Document.BlockCharStart(first), Document.BlockCodepointStart(first));
        CodepointCount = Document.BlockCodepointStart(last) + Document.BlockCodepointCount(last) - CodepointOffset;
        var (start, length) = (prelude?.Length ?? 0, Document.BlockCharStart(last) + Document.BlockCharCount(last) - CharOffset);

        EnsureChars(ref chars, charCount = start + length);
        prelude?.CopyTo(chars);
        Document.CopyChars(CharOffset, length, chars.AsSpan(start));
        preludeCodepoints = UnicodeData.CountCodepoints(prelude);

        blockStarts.SetCount(last - first + 2);
        for (var i = first; i <= last; i++) blockStarts[i - first] = preludeCodepoints + Document.BlockCodepointStart(i) - CodepointOffset;
        blockStarts[last - first + 1] = preludeCodepoints + CodepointCount;

        FirstBlock = first;
        FindPlace();
        ApplyOverlay();
        index.Clear();
        hasMeasurements = false;
        text.TakeWindowText(chars.AsMemory(0, charCount));
        text.Viewport.UpdateOffset();
    }

    /// <summary>Where the window stands now. That changes with the sizes of the blocks before it.</summary>
    void FindPlace() => (Top, Left) = (Document.BlockTop(FirstBlock), text.WordWrap ? 0 : Document.BlockLeftInParagraph(FirstBlock));

    static void EnsureChars(ref char[] buffer, int required)
    {
        if (buffer.Length < required) Array.Resize(ref buffer, (int)BitOperations.RoundUpToPowerOf2((uint)Math.Max(required, 1024)));
    }
}
