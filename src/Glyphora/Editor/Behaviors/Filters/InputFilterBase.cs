namespace Halvane;

/// <summary>A text that somebody wants to put in place of a range of code points.</summary>
public readonly ref struct EditProposal(ITextDocument document, TextRange replacedRange, ReadOnlySpan<char> inserted, string reason)
{
    public ITextDocument Document { get; } = document;
    public TextRange ReplacedRange { get; } = replacedRange;
    public ReadOnlySpan<char> Inserted { get; } = inserted;
    public string Reason { get; } = reason;
}

/// <summary>Lets an insertion through whole or not at all: a number with a space before it can't be pasted into a field for numbers. Deleting is always allowed.</summary>
[TypeMenuSuffix("Filter")]
public abstract class InputFilterBase : EditBehavior
{
    const int ScanChunkCodepoints = 128;

    NativeKeyboardConfig? preferredKeyboardConfig;

    /// <summary>Is asked for where nobody else asks for a keyboard.</summary>
    public virtual KeyboardType PreferredKeyboardType => KeyboardType.Default;

    public abstract bool Allows(in EditProposal proposal);

    /// <summary>Whether a code point is in what stays of the document.</summary>
    protected static bool DocumentContains(in EditProposal proposal, int codepoint) =>
        RangeContains(proposal.Document, 0, proposal.ReplacedRange.start, codepoint)
        || RangeContains(proposal.Document, proposal.ReplacedRange.End, proposal.Document.CodepointCount, codepoint);

    protected static bool RangeContains(ITextDocument document, int start, int end, int codepoint)
    {
        Span<char> wanted = stackalloc char[2], chunk = stackalloc char[ScanChunkCodepoints * 2];
        wanted = wanted[..UnicodeData.EncodeUtf16(codepoint, wanted, 0)];
        for (; start < end; start += ScanChunkCodepoints)
            if (chunk[..document.CopyCodepointRange(start, Math.Min(ScanChunkCodepoints, end - start), chunk)].IndexOf(wanted) >= 0) return true;
        return false;
    }

    /// <summary>Whether a sign at a place of the insertion would be the first character of the text, and its only sign.</summary>
    protected static bool AcceptsLeadingSign(in EditProposal proposal, int offset, char sign) =>
        offset == 0 && proposal.ReplacedRange.start == 0 && !DocumentContains(proposal, sign);

    protected static bool AllCodepoints(ReadOnlySpan<char> text, Predicate<int> isAllowed)
    {
        foreach (var rune in text.EnumerateRunes())
            if (!isAllowed(rune.Value)) return false;
        return true;
    }

    protected sealed override void Filter(ref InputEdit edit) => edit.Rejected =
        !string.IsNullOrEmpty(edit.text) && !Allows(new(edit.document, new(edit.insertCodepointIndex, edit.replacedCodepoints), edit.text, edit.Reason));

    protected override void OnEnable()
    {
        base.OnEnable();
        Editable.KeyboardResolver.Subscribe(ResolveKeyboard);
    }

    protected override void OnDisable()
    {
        Editable.KeyboardResolver.Unsubscribe(ResolveKeyboard);
        base.OnDisable();
    }

    void ResolveKeyboard(ref KeyboardRequest request)
    {
        if (PreferredKeyboardType is KeyboardType.Default || request.config is not null) return;
        request.config = preferredKeyboardConfig ??= new();
        request.config.KeyboardType = PreferredKeyboardType;
    }
}
