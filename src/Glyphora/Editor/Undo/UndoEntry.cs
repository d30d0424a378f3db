namespace Halvane;

struct UndoEntry
{
    public TextSplice splice;

    /// <summary>All annotations; null where they follow the text by themselves.</summary>
    public AttributedDocumentState? stateBefore, stateAfter;

    /// <summary>What was done to the markup, if that was what was edited.</summary>
    public TextSplice? presentation;

    public Utf16TokenClass tokenClass;
    public double timestamp;
    public int coalescingEpoch;

    /// <summary>Entries with the same one are one step; 0 for an entry by itself.</summary>
    public int groupId;

    /// <summary>The edit as the user made it.</summary>
    public readonly TextSplice Authored => presentation ?? splice;

    public readonly long Bytes =>
        sizeof(char) * ((long)splice.Removed.Length + splice.Added.Length) + (stateBefore?.EstimatedBytes ?? 0) + (stateAfter?.EstimatedBytes ?? 0);
}
