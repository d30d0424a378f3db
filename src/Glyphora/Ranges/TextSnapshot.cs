namespace Halvane;

/// <summary>A text as it is shown, without its markup, and its revision.</summary>
public readonly record struct TextSnapshot
{
    readonly string? text;

    internal TextSnapshot(string? text, TextRevision revision, TextChanges? edits = null)
    {
        if (!revision.IsValid) throw new ArgumentException("Text revision is invalid.", nameof(revision));
        this.text = text ?? "";
        Revision = revision;
        Edits = edits;
        CodepointCount = Utf16.CountCodepoints(this.text);
    }

    public ReadOnlySpan<char> Text => text;
    public TextRevision Revision { get; }
    public int CodepointCount { get; }

    /// <summary>What is known to have been edited since an earlier snapshot.</summary>
    internal TextChanges? Edits { get; }

    public bool IsValid => Revision.IsValid;

    public override string ToString() => text ?? "";
}
