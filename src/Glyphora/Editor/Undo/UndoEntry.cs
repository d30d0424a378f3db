namespace Halvane;

struct UndoEntry
{
    public TextSplice splice;
    public AnnotationChange annotations;

    /// <summary>The markup was read anew before this entry: all annotations as the entry before left them, and as this one found them.</summary>
    public (AttributedDocumentState Left, AttributedDocumentState Found)? gap;

    /// <summary>What was done to the markup, if that was what was edited.</summary>
    public TextSplice? presentation;

    public Utf16TokenClass tokenClass;
    public double timestamp;
    public int coalescingEpoch;

    /// <summary>Entries with the same one are one step; 0 for an entry by itself.</summary>
    public int groupId;

    /// <summary>The edit as the user made it.</summary>
    public readonly TextSplice Authored => presentation ?? splice;

    public readonly long Bytes => sizeof(char) * ((long)splice.Removed.Length + splice.Added.Length) + annotations.Bytes
        + (gap is var (left, found) ? AttributedDocumentState.BytesPerAnnotation * ((long)left.annotations.Length + found.annotations.Length) : 0);
}
