namespace Halvane;

partial class GlyphoraBase
{
    bool ownsDocument;

    /// <summary>The text has another document. Its edits don't count.</summary>
    public event Action? DocumentChanged;

    /// <summary>A text too long for a string, or one that others edit.</summary>
    public Rope? Document { get; private set; }

    /// <summary>Classifies characters as a document for this text needs it: by where its markup can begin.</summary>
    public ScanProfile ScanProfile
    {
        get
        {
            var profile = new ScanProfile();
            profile.SetTriggers(AttributeParser is { } parser ? parser.ScanTriggers : "");
            return profile;
        }
    }

    /// <param name="rope">The document to show.</param>
    /// <param name="takeOwnership">It is disposed when the text no longer needs it.</param>
    public void SetDocument(Rope rope, bool takeOwnership)
    {
        ArgumentNullException.ThrowIfNull(rope);
        if (rope != Document) ReleaseDocument();
        (Document, ownsDocument) = (rope, takeOwnership);
        SetDirty(GlyphoraDirty.Text, GlyphoraCommitChanges.All);
        DocumentChanged?.Invoke();
    }

    void ReleaseDocument()
    {
        if (ownsDocument) Document?.Dispose();
        (Document, ownsDocument) = (null, false);
    }
}
