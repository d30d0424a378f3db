using System.Text;

namespace Halvane;

// Where the characters come from, and what becomes of them before they are parsed.
partial class GlyphoraBase
{
    TextInput input = new();

    /// <summary>The characters that are processed, and what the resolver made of the input.</summary>
    ReadOnlyMemory<char> sourceText, resolvedText;

    /// <summary>The input isn't the component's own <see cref="Text"/>.</summary>
    bool isTextFromBuffer;
    bool isResolved;

    /// <summary>The resolver must be asked before the next processing.</summary>
    bool isSourceDirty = true;

    /// <summary>How the markup of the text at hand is shown. The next text starts over.</summary>
    internal ParseProjection Projection { get; set; } = new();

    /// <summary>The text that belongs to the component. <see cref="SetText(string?)"/> shows another one without changing this.</summary>
    public string Text
    {
        get => text;
        set
        {
            SetTextState(value ?? "");
            // The same text again, but another one is shown.
            if (isTextFromBuffer) SetSource(text.AsMemory(), fromBuffer: false);
        }
    }

    public void SetText(string? value)
    {
        if (!TryKeep(input.Holds(value))) SetSource(value.AsMemory(), fromBuffer: true);
    }

    public void SetText(StringBuilder? value)
    {
        if (!TryKeep(input.Holds(value))) SetSource(input.Copy(value), fromBuffer: true);
    }

    public void SetText(ReadOnlySpan<char> value)
    {
        if (!TryKeep(input.Holds(value))) SetSource(input.Copy(value), fromBuffer: true);
    }

    /// <summary>The characters are read in place: they must not change while they are shown.</summary>
    public void SetText(ReadOnlyMemory<char> value) => SetSource(value, fromBuffer: true);

    /// <inheritdoc cref="SetText(ReadOnlyMemory{char})"/>
    public void SetText(char[]? value, int start, int length) => SetText(new ReadOnlyMemory<char>(value, start, length));

    public IGlyphoraResolver? TextResolver
    {
        get;
        set
        {
            if (field == value) return;
            var previous = field;
            field = value;
            (isResolved, resolvedText) = (false, default);
            if (Window is { Origin: DocumentOrigin.Source }) ReleaseDocument(keepPosition: true);
            previous?.OnDetached(this);
            value?.OnAttached(this);
            SetDirty(GlyphoraDirty.Text);
        }
    }

    /// <summary>The text as it was set, with its markup; of a document from outside, the part that is processed.</summary>
    public ReadOnlyMemory<char> RawText => HasForeignDocument ? sourceText : input.Characters;

    /// <summary>What the resolver made of it; empty when it did nothing.</summary>
    public ReadOnlyMemory<char> ResolvedText => resolvedText;

    public ReadOnlyMemory<char> RenderedText => sourceText;

    /// <summary>The text without its markup, as it was last parsed.</summary>
    public ReadOnlySpan<char> CleanText => AttributeParser is { } parser ? parser.CleanTextSpan : sourceText.Span;

    public TextOverrideSource TextOverride =>
        (isResolved ? TextOverrideSource.Resolver : 0) | (isTextFromBuffer ? TextOverrideSource.SetText : 0);

    public int CodepointCount => Buffers?.codepoints.count ?? 0;
    public ReadOnlySpan<int> RenderedCodepoints => Buffers is null ? default : Buffers.codepoints.Span;

    /// <summary>A part of <see cref="RenderedCodepoints"/> as text.</summary>
    public string GetRangeText(TextRange range)
    {
        var codepoints = RenderedCodepoints.Slice(range.start, range.length);
        var result = new StringBuilder(codepoints.Length);
        foreach (var codepoint in codepoints)
        {
            // A lone surrogate is a code point of its own, though no rune.
            if (codepoint < 0x10000) result.Append((char)codepoint);
            else result.Append(new Rune(codepoint));
        }
        return result.ToString();
    }

    /// <summary>The text in which the ranges that styles mark can be followed through its changes.</summary>
    public TextSnapshot CaptureTextSnapshot() => AttributeParser is { TextSnapshot: { IsValid: true } snapshot }
        ? snapshot
        : throw new InvalidOperationException("A text snapshot is unavailable until Glyphora completes its first parse.");

    /// <summary>Adds the places where the text holds a query; returns how many there are, as far as they fit.</summary>
    public int FindAll(ReadOnlySpan<char> query, StringComparison comparison, Span<TextRange> results) =>
        Document is { } document
            ? TextSearch.FindAllInDocument(document, query, comparison, results)
            : TextSearch.FindAll(RenderedCodepoints, query, comparison, results);

    bool HasForeignDocument => Window is { Origin: not DocumentOrigin.Source };

    /// <summary>Leaves the text as it is, if it is set to the same again.</summary>
    bool TryKeep(bool isSame)
    {
        if (!isSame || HasForeignDocument) return false;
        isTextFromBuffer = true;
        return true;
    }

    void SetSource(ReadOnlyMemory<char> characters, bool fromBuffer)
    {
        ReleaseDocument(keepPosition: true);
        input.Set(characters);
        sourceText = characters;
        isTextFromBuffer = fromBuffer;
        Projection = new();
        if (!characters.IsEmpty || IsDocumentHost)
        {
            SetDirty(GlyphoraDirty.Text);
            return;
        }
        // Nothing to wait for: what is shown goes at once.
        DeInit(isDestroying: false);
        fit.Reset();
        ResultSize = default;
        HasCommittedLayout = false;
        CommitGeometry();
    }

    void ApplySerializedTextChange(string previous, ref string current)
    {
        current = UnicodeData.NormalizeNewlines(current) ?? "";
        if (isTextFromBuffer || current != previous) SetSource(current.AsMemory(), fromBuffer: false);
    }

    void RestoreSerializedSource()
    {
        input.Set(text.AsMemory());
        sourceText = input.Characters;
        isSourceDirty = true;
    }

    /// <summary>Finds the characters to process: all of them, or of a text too long for that a part.</summary>
    void ResolveSource()
    {
        if (isSourceDirty && !HasForeignDocument)
        {
            isSourceDirty = isResolved = HasCommittedLayout = false;
            resolvedText = default;
            var characters = input.Characters;
            if (TextResolver?.TryResolve(input.Characters, out var result) == true)
            {
                isResolved = true;
                characters = resolvedText = result;
            }
            if (characters.Length <= GlyphoraSettings.VirtualizationThreshold)
            {
                ReleaseDocument(keepPosition: true);
                sourceText = characters;
            }
            else if (Document is null) AttachDocument(Rope.FromChars(characters.Span, ScanProfile), isOwned: true, DocumentOrigin.Source);
            else if (TextResolver is not null) Document.SetText(characters.Span);
        }
        Window?.Refresh();
    }
}
