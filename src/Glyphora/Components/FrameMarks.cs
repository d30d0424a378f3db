namespace Halvane;

/// <summary>What observers of a text will see at its next commit. Marks that are made while the text is being processed wait for the one after that.</summary>
struct FrameMarks()
{
    GlyphoraCommitChanges pending = GlyphoraCommitChanges.All;

    public bool IsProcessing { get; private set; }

    /// <summary>What the commit at hand announces.</summary>
    public GlyphoraCommitChanges Processing { get; private set; }

    public GlyphoraDirty DeferredFlags { get; private set; }
    public GlyphoraCommitChanges DeferredChanges { get; private set; }

    public readonly GlyphoraCommitChanges Scheduled => IsProcessing ? Processing | DeferredChanges : pending;

    public void Add(GlyphoraDirty flags, GlyphoraCommitChanges changes)
    {
        if (!IsProcessing) pending |= changes;
        else (DeferredFlags, DeferredChanges) = (DeferredFlags | flags, DeferredChanges | changes);
    }

    public void BeginProcessing()
    {
        ForgetDeferred();
        (IsProcessing, Processing, pending) = (true, pending, GlyphoraCommitChanges.None);
    }

    public void EndProcessing()
    {
        ForgetDeferred();
        IsProcessing = false;
    }

    void ForgetDeferred() => (DeferredFlags, DeferredChanges) = (GlyphoraDirty.None, GlyphoraCommitChanges.None);
}
