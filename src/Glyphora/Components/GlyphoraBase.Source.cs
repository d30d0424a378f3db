using System.Text;
using Zarnock.Engine;

namespace Halvane;

// Where the characters come from, and what becomes of them before they are parsed.
partial class GlyphoraBase
{
    /// <summary>How the markup of the text at hand is shown. The next text starts over.</summary>
    internal ParseProjection Projection { get; set; } = new();

    /// <summary>
    /// The text that belongs to the component. <see cref="SetText(string?)"/> shows another one without changing this. Where styles have markup, a backslash makes
    /// text of some, as in «\&lt;b>», and of another backslash: see <see cref="BackslashEscapeRule"/>.
    /// </summary>
    public string Text
    {
        get => text;
        set
        {
            SetTextState(value ?? "");
            // The same text again, but another one is shown.
            if (source.IsOverridden) SetSource(text.AsMemory(), isOverride: false);
        }
    }

    /// <summary>Shows a text in place of <see cref="Text"/>, which stays as it is: what is shown stands in <see cref="CleanText"/>.</summary>
    public void SetText(string? value)
    {
        if (!TryKeep(source.Holds(value))) SetSource(value.AsMemory(), isOverride: true);
    }

    public void SetText(StringBuilder? value)
    {
        if (TryKeep(source.Holds(value))) return;
        if (viewport?.Reader is not null) FollowReader(value?.ToString());
        TakeSource(source.Copy(value), isOverride: true);
    }

    public void SetText(ReadOnlySpan<char> value)
    {
        if (TryKeep(source.Holds(value))) return;
        FollowReader(value);
        TakeSource(source.Copy(value), isOverride: true);
    }

    /// <summary>The characters are read in place: they must not change while they are shown.</summary>
    public void SetText(ReadOnlyMemory<char> value) => SetSource(value, isOverride: true);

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
            source.ForgetResolved();
            if (Window is { Origin: DocumentOrigin.Source }) ReleaseDocument(keepPosition: true);
            previous?.OnDetached(this);
            value?.OnAttached(this);
            SetDirty(GlyphoraDirty.Text);
        }
    }

    /// <summary>The text as it was set, with its markup; of a document from outside, the part that is processed.</summary>
    public ReadOnlyMemory<char> RawText => HasForeignDocument ? source.Processed : source.Input;

    /// <summary>What the resolver made of it; empty when it did nothing.</summary>
    public ReadOnlyMemory<char> ResolvedText => source.Resolved;

    public ReadOnlyMemory<char> RenderedText => source.Processed;

    /// <summary>The text without its markup, as it was last parsed.</summary>
    public ReadOnlySpan<char> CleanText => AttributeParser is { } parser ? parser.CleanTextSpan : source.Processed.Span;

    public TextOverrideSource TextOverride =>
        (source.IsResolved ? TextOverrideSource.Resolver : 0) | (source.IsOverridden ? TextOverrideSource.SetText : 0);

    public int CodepointCount => Buffers?.codepoints.count ?? 0;
    public ReadOnlySpan<int> RenderedCodepoints => Buffers is null ? default : Buffers.codepoints.Span;

    /// <summary>A part of <see cref="RenderedCodepoints"/> as text. For what is selected or found, there is <see cref="GetDocumentText"/>.</summary>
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
    public TextSnapshot CaptureTextSnapshot()
    {
        // Who has just set or edited a text counts in that.
        ReadNow(withLines: false);
        // Of a long text, nothing is read before it is shown.
        if (IsAttached && !IsRunning) Steps.ReadCleanText();
        return AttributeParser is { TextSnapshot: { IsValid: true } snapshot }
            ? snapshot
            : throw new InvalidOperationException("A text snapshot is unavailable until Glyphora completes its first parse.");
    }

    /// <summary>No document from outside is shown, nor that of an editor.</summary>
    internal bool HasOwnText => !HasForeignDocument && !IsDocumentHost;

    /// <summary>What a selection counts, as it was last read: of a text so long that it is kept as a document, with the markup.</summary>
    internal ReadOnlySpan<char> CountedText => Document is null ? CleanText : CountedSource.Span;

    /// <summary>The same to keep. A string that the text was set to isn't copied.</summary>
    internal string KeepCountedText() => Document is null ? CleanText.ToString() : CountedSource.ToString();

    /// <summary>All that the text is read from, with its markup.</summary>
    internal string ReadMarkup() => HasForeignDocument ? Document!.ToString() : CountedSource.ToString();

    ReadOnlyMemory<char> CountedSource => source.IsResolved ? source.Resolved : source.Input;

    internal int SourceLength => source.Processed.Length;
    internal bool HasContent => !source.Processed.IsEmpty || !source.Input.IsEmpty || Document is not null || IsDocumentHost;
    bool HasForeignDocument => Window is { Origin: not DocumentOrigin.Source };

    /// <summary>An editor shows its own text here as soon as somebody types, or the next time that it is enabled.</summary>
    internal void WarnOfEditor() =>
        Log.Warning($"[Glyphora] '{Name}' shows the text of an editor, which will replace the one that was set. Set {nameof(GlyphoraEditable)}.{nameof(Text)} instead.", this);

    /// <summary>Leaves the text as it is, if it is set to the same again.</summary>
    bool TryKeep(bool isSame)
    {
        if (!isSame || HasForeignDocument) return false;
        source.IsOverridden = true;
        return true;
    }

    void SetSource(ReadOnlyMemory<char> characters, bool isOverride)
    {
        FollowReader(characters.Span);
        TakeSource(characters, isOverride);
    }

    /// <summary>Another text is about to be set: who reads goes on where he is, if that is in it, or else begins anew.</summary>
    void FollowReader(ReadOnlySpan<char> next)
    {
        if (viewport?.Reader is not { } read) return;
        if (SourceCharOf(read) is { } place && source.Follow(place, next) is { } found) viewport.Reader = new(found, read.Gone, read.IsEnd, IsInSource: true);
        else BeginAnew();
    }

    /// <summary>Forgets where the last text was read.</summary>
    internal void BeginAnew()
    {
        Viewport.Reset();
        DocumentChanged?.Invoke();
    }

    void TakeSource(ReadOnlyMemory<char> characters, bool isOverride)
    {
        if (IsDocumentHost) WarnOfEditor();
        ReleaseDocument(keepPosition: true);
        source.Set(characters);
        source.IsOverridden = isOverride;
        Projection = new();
        if (!characters.IsEmpty || IsDocumentHost)
        {
            HasCommittedLayout = false;
            SetDirty(GlyphoraDirty.Text);
            return;
        }
        // Nothing to wait for: what is shown goes at once.
        DeInit(isDestroying: false);
        // Who hears that it is being emptied may fill it again.
        if (HasContent)
        {
            SetDirty(GlyphoraDirty.Text);
            return;
        }
        fit.Reset();
        ResultSize = default;
        (CommittedContentBounds, HasCommittedLayout) = (default, true);
        CommitGeometry();
    }

    void ApplySerializedTextChange(string previous, ref string current)
    {
        current = UnicodeData.NormalizeNewlines(current) ?? "";
        if (source.IsOverridden || current != previous) SetSource(current.AsMemory(), isOverride: false);
    }

    void RestoreSerializedSource()
    {
        source.Set(text.AsMemory());
        source.IsStale = true;
    }

    /// <summary>Finds the characters to process: all of them, or of a text too long for that a part.</summary>
    internal void ResolveSource()
    {
        if (HasForeignDocument) source.IsStale = false;
        else if (source.IsStale)
        {
            HasCommittedLayout = false;
            var characters = source.Resolve(TextResolver);
            if (characters.Length <= GlyphoraSettings.VirtualizationThreshold)
            {
                ReleaseDocument(keepPosition: true);
                source.Processed = characters;
            }
            else if (Document is null) AttachDocument(Rope.FromChars(characters.Span, ScanProfile), isOwned: true, DocumentOrigin.Source);
            else if (TextResolver is not null) Document.SetText(characters.Span);
        }
        if (IsAttached) Window?.Refresh();
    }
}
