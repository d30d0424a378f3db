namespace Halvane;

// What must be redone, and who hears of what the frame does with the text.
partial class GlyphoraBase
{
    /// <summary>After any of these the text gets other lines.</summary>
    private protected const GlyphoraDirty NewLines = GlyphoraDirty.FullRebuild | GlyphoraDirty.Layout;

    /// <summary>Gets what was just marked.</summary>
    public event Action<GlyphoraDirty>? DirtyFlagsChanged;

    /// <summary>The mesh is about to be prepared. On any thread: touch nothing but this text.</summary>
    public event Action Rebuilding { add => Steps.Rebuilding += value; remove => Steps.Rebuilding -= value; }

    /// <summary>All glyphs of the text are in the atlases.</summary>
    public event Action GlyphsFiled { add => Steps.GlyphsFiled += value; remove => Steps.GlyphsFiled -= value; }

    /// <summary>First step when a new mesh is shown: for those who hold what the observers of <see cref="Committed"/> will ask for.</summary>
    public event Action<GlyphoraCommitChanges> CommitFinalizing { add => Steps.CommitFinalizing += value; remove => Steps.CommitFinalizing -= value; }

    /// <summary>A new mesh is shown.</summary>
    public event Action<GlyphoraCommitChanges> Committed { add => Steps.Committed += value; remove => Steps.Committed -= value; }
    public event Action LayoutCommitted { add => Steps.LayoutCommitted += value; remove => Steps.LayoutCommitted -= value; }

    /// <summary>Raised once a frame. Costs nothing while nobody listens.</summary>
    public event Action FrameUpdated
    {
        add => (ticker ??= new(this)).Updated += value;
        remove => ticker?.Updated -= value;
    }

    /// <summary>Raised in every frame, also when no text has changed.</summary>
    public static event Action ProcessingStarted { add => ChangedTexts.Started += value; remove => ChangedTexts.Started -= value; }
    public static event Action ProcessingEnded { add => ChangedTexts.Ended += value; remove => ChangedTexts.Ended -= value; }

    /// <summary>Whether other threads may help.</summary>
    public static bool UseParallel { get => ChangedTexts.UseParallel; set => ChangedTexts.UseParallel = value; }

    /// <summary>The last moment to add glyphs to <see cref="GlyphoraBuffers.virtualPositionedGlyphs"/>. On any thread: touch nothing but this text.</summary>
    public OrderedEvent BeforeGenerateMesh => Steps.BeforeMesh;

    public GlyphoraDirty CurrentDirtyFlags => Turn.Dirty;

    /// <summary>What the coming commit will announce, as far as it is known.</summary>
    public GlyphoraCommitChanges ScheduledCommitChanges => Turn.ScheduledChanges;

    /// <summary>The frame at hand is working on the text.</summary>
    internal bool IsProcessing => Turn.IsProcessing;

    /// <summary>Runs something once, after the next commit. Asking twice for the same is asking once.</summary>
    public void QueuePostCommit(Action? action) => Steps.QueuePostCommit(action);

    /// <param name="flags">What must be redone.</param>
    public void SetDirty(GlyphoraDirty flags) => SetDirty(flags, DefaultCommitChanges(flags));

    /// <param name="flags">What must be redone.</param>
    /// <param name="changes">What observers will see of it.</param>
    public void SetDirty(GlyphoraDirty flags, GlyphoraCommitChanges changes) => MarkDirty(flags, changes, resolveSource: true);

    void MarkLayoutDirty() => SetDirty(GlyphoraDirty.Layout);
    void MarkPositionsDirty() => SetDirty(GlyphoraDirty.Positions);
    internal void SetAppearanceDirty() => SetDirty(GlyphoraDirty.Mesh, GlyphoraCommitChanges.Appearance);

    /// <param name="flags">What must be redone.</param>
    /// <param name="changes">What observers will see of it.</param>
    /// <param name="resolveSource">With a new text: it is the component's own, not another part of the same one.</param>
    internal void MarkDirty(GlyphoraDirty flags, GlyphoraCommitChanges changes, bool resolveSource)
    {
        if (flags == GlyphoraDirty.None) return;
        StopResting();
        if ((flags & GlyphoraDirty.Text) != 0 && resolveSource) source.IsStale = true;
        if (changes == GlyphoraCommitChanges.None)
            throw new ArgumentException("A dirty pipeline pass must declare an observable change.", nameof(changes));
        Turn.Mark(flags, changes);
        if (!IsProcessing && (flags & GlyphoraDirty.Font) != 0) ReleaseFontProvider();

        if (flags > GlyphoraDirty.Mesh) Steps.AllowMissingGlyphs();
        if ((flags & GlyphoraDirty.FullRebuild) != 0) ForgetFirstPass();
        else if ((flags & GlyphoraDirty.Layout) != 0)
        {
            TextProcessor?.InvalidateLayoutData();
            InvalidateLayoutCache();
        }
        else if ((flags & GlyphoraDirty.Positions) != 0) TextProcessor?.InvalidatePositionedGlyphs();

        Turn.Register();
        DirtyFlagsChanged?.Invoke(flags);
        OnSetDirty(flags);
    }

    /// <summary>Has the text read and shaped anew.</summary>
    internal void ForgetFirstPass()
    {
        Steps.IsParsed = false;
        TextProcessor?.InvalidateFirstPassData();
        InvalidateLayoutCache();
        AttributeParser?.ClearPendingReapply();
    }

    static GlyphoraCommitChanges DefaultCommitChanges(GlyphoraDirty flags)
    {
        if ((flags & GlyphoraDirty.FullRebuild) != 0) return GlyphoraCommitChanges.All;
        var mesh = GlyphoraCommitChanges.GlyphGeometry | GlyphoraCommitChanges.Appearance;
        if ((flags & (GlyphoraDirty.Layout | GlyphoraDirty.Positions)) != 0) return GlyphoraCommitChanges.Layout | mesh;
        return (flags & GlyphoraDirty.Mesh) != 0 ? mesh : GlyphoraCommitChanges.None;
    }

    /// <summary>The next processing makes new ones.</summary>
    internal void ReleaseFontProvider()
    {
        AttributeParser?.DeinitializeModifiers();
        tools.ReleaseFonts();
    }

    /// <summary>Has the frame call this text exactly while somebody wants that.</summary>
    internal void RefreshTicker() => (ticker ??= new(this)).Refresh();
}
