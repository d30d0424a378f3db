namespace Halvane;

// What must be redone, and who hears of it.
partial class GlyphoraBase
{
    FrameMarks marks = new();
    bool isParsed;

    Action? frameUpdated, frameTick;
    TickHandle frameTickHandle;
    bool isFrameTickRefreshDeferred;
    OrderedEvent? beforeGenerateMesh;

    /// <summary>Gets what was just marked.</summary>
    public event Action<GlyphoraDirty>? DirtyFlagsChanged;

    /// <summary>The mesh is about to be prepared. On any thread: touch nothing but this text.</summary>
    public event Action? Rebuilding;

    /// <summary>All glyphs of the text are in the atlases.</summary>
    public event Action? GlyphsFiled;

    /// <summary>First step when a new mesh is shown: for those who hold what the observers of <see cref="Committed"/> will ask for.</summary>
    public event Action<GlyphoraCommitChanges>? CommitFinalizing;

    /// <summary>A new mesh is shown.</summary>
    public event Action<GlyphoraCommitChanges>? Committed;
    public event Action? LayoutCommitted;

    /// <summary>All that was made for showing the text is about to be released.</summary>
    public event Action? Deinitializing;

    /// <summary>Gets null when there is no generator any more.</summary>
    internal event Action<GlyphoraMeshGenerator?>? MeshGeneratorChanged;

    /// <summary>The last moment to add glyphs to <see cref="GlyphoraBuffers.virtualPositionedGlyphs"/>. On any thread: touch nothing but this text.</summary>
    public OrderedEvent BeforeGenerateMesh => beforeGenerateMesh ??= new();

    /// <summary>Raised once a frame. Costs nothing while nobody listens.</summary>
    public event Action FrameUpdated
    {
        add
        {
            frameUpdated += value;
            RefreshFrameTick();
        }
        remove
        {
            frameUpdated -= value;
            RefreshFrameTick();
        }
    }

    public GlyphoraDirty CurrentDirtyFlags { get; private protected set; } = GlyphoraDirty.All;

    /// <summary>What the coming commit will announce, as far as it is known.</summary>
    public GlyphoraCommitChanges ScheduledCommitChanges => marks.Scheduled;

    /// <param name="flags">What must be redone.</param>
    public void SetDirty(GlyphoraDirty flags) => SetDirty(flags, DefaultCommitChanges(flags));

    /// <param name="flags">What must be redone.</param>
    /// <param name="changes">What observers will see of it.</param>
    public void SetDirty(GlyphoraDirty flags, GlyphoraCommitChanges changes) => MarkDirty(flags, changes, resolveSource: true);

    void MarkLayoutDirty() => SetDirty(GlyphoraDirty.Layout);
    void MarkPositionsDirty() => SetDirty(GlyphoraDirty.Positions);
    private protected void SetAppearanceDirty() => SetDirty(GlyphoraDirty.Mesh, GlyphoraCommitChanges.Appearance);

    /// <param name="flags">What must be redone.</param>
    /// <param name="changes">What observers will see of it.</param>
    /// <param name="resolveSource">With a new text: it is the component's own, not another part of the same one.</param>
    internal void MarkDirty(GlyphoraDirty flags, GlyphoraCommitChanges changes, bool resolveSource)
    {
        if (flags == GlyphoraDirty.None) return;
        if ((flags & GlyphoraDirty.Text) != 0 && resolveSource) isSourceDirty = true;
        if (changes == GlyphoraCommitChanges.None)
            throw new ArgumentException("A dirty pipeline pass must declare an observable change.", nameof(changes));
        CurrentDirtyFlags |= flags;
        marks.Add(flags, changes);
        if (!IsProcessing && (flags & GlyphoraDirty.Font) != 0) ReleaseFontProvider();

        if (flags > GlyphoraDirty.Mesh) missingGlyphTries = 0;
        if ((flags & GlyphoraDirty.FullRebuild) != 0)
        {
            isParsed = false;
            TextProcessor?.InvalidateFirstPassData();
            InvalidateLayoutCache();
            AttributeParser?.ClearPendingReapply();
        }
        else if ((flags & GlyphoraDirty.Layout) != 0)
        {
            TextProcessor?.InvalidateLayoutData();
            InvalidateLayoutCache();
        }
        else if ((flags & GlyphoraDirty.Positions) != 0) TextProcessor?.InvalidatePositionedGlyphs();

        RegisterDirty();
        DirtyFlagsChanged?.Invoke(flags);
        OnSetDirty(flags);
    }

    static GlyphoraCommitChanges DefaultCommitChanges(GlyphoraDirty flags)
    {
        if ((flags & GlyphoraDirty.FullRebuild) != 0) return GlyphoraCommitChanges.All;
        var mesh = GlyphoraCommitChanges.GlyphGeometry | GlyphoraCommitChanges.Appearance;
        if ((flags & (GlyphoraDirty.Layout | GlyphoraDirty.Positions)) != 0) return GlyphoraCommitChanges.Layout | mesh;
        return (flags & GlyphoraDirty.Mesh) != 0 ? mesh : GlyphoraCommitChanges.None;
    }

    /// <summary>The next processing makes new ones.</summary>
    void ReleaseFontProvider()
    {
        DeinitializeAllStyles();
        FontProvider?.Dispose();
        FontProvider = null;
        DisposeMeshGenerator();
    }

    void DisposeMeshGenerator()
    {
        if (MeshGenerator is not { } generator) return;
        try
        {
            SetMeshGenerator(null);
        }
        finally
        {
            generator.Dispose();
        }
    }

    private protected void SetMeshGenerator(GlyphoraMeshGenerator? generator)
    {
        MeshGenerator = generator;
        Window?.FollowGenerator(generator);
        MeshGeneratorChanged?.Invoke(generator);
    }

    private protected virtual bool NeedsFrameTick => frameUpdated is not null || pointers is { HasSessions: true };

    private protected virtual void OnFrameTick()
    {
        pointers?.Tick();
        frameUpdated?.Invoke();
    }

    /// <summary>Has the frame call this text exactly while it wants that.</summary>
    internal void RefreshFrameTick()
    {
        if (IsProcessing && !MainThread.IsCurrent)
        {
            isFrameTickRefreshDeferred = true;
            return;
        }
        var isNeeded = IsRunning && NeedsFrameTick;
        if (isNeeded || frameTickHandle.IsActive) CoreLoop.Updating.Toggle(ref frameTickHandle, frameTick ??= OnFrameTick, isNeeded);
    }
}
