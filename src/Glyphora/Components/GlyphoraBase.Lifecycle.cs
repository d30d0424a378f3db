using Zarnock.Engine.UI;

namespace Halvane;

// A disabled text keeps its settings and nothing else. What processing needs is made before the first frame that shows it.
partial class GlyphoraBase
{
    RosterHandle subscription;
    SourceMembership<IStateChangeSource, GlyphoraBase> fontMembership, fontStackMembership;
    float lastPaddedWidth = -1, lastPaddedHeight = -1;
    bool isDeinitializing, isParserSubscribed;

    /// <summary>Hears of its fonts, its presets and the settings.</summary>
    internal bool IsSubscribed => subscription.IsActive;

    /// <summary>Between being enabled and being disabled.</summary>
    private protected bool IsRunning { get; private set; }

    /// <summary>The height of the text's part of the rectangle is another one.</summary>
    public event Action? RectHeightChanged;

    internal event Action? RectWidthChanged;

    /// <summary>Hides the text and keeps all that was made for it.</summary>
    public bool IsVisible
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsAttached) ApplyVisibility();
        }
    } = true;

    public void Show() => IsVisible = true;
    public void Hide() => IsVisible = false;

    protected override void OnEnabled()
    {
        IsRunning = true;
        base.OnEnabled();
        if (!isTextFromBuffer && Window is null) RestoreSerializedSource();
        BindFitSteps();
        Subscribe();
        SetDirty(GlyphoraDirty.All);
        RefreshFrameTick();
    }

    protected override void OnDisabled()
    {
        IsRunning = false;
        RefreshFrameTick();
        boundFitSteps?.Clear();
        Unsubscribe();
        base.OnDisabled();
        DeInit(isDestroying: false);
    }

    protected override void OnDestroyed()
    {
        Unsubscribe();
        DeInit(isDestroying: true);
        ReleaseDocument(keepPosition: false);
        styleRuntime?.Dispose();
        attachments?.Dispose();
        attachments = null;
        input.Return();
        beforeGenerateMesh?.Release();
        base.OnDestroyed();
        TextResolver = null;
    }

    protected override void OnRectSizeChanged()
    {
        var (width, height) = (GetPaddedRect().Width, GetPaddedRect().Height);
        if (!AreClose(height, lastPaddedHeight))
        {
            lastPaddedHeight = height;
            RectHeightChanged?.Invoke();
        }
        if (AreClose(width, lastPaddedWidth))
        {
            if (IsWindowed) Viewport.Refresh();
            else MarkPositionsDirty();
            return;
        }
        lastPaddedWidth = width;
        RectWidthChanged?.Invoke();
        // Layout has often asked for just this width before it gave it.
        if (TextProcessor?.CanReuseLines(width, ShapingFontSize, wordWrap) == true) MarkPositionsDirty();
        else MarkLayoutDirty();
    }

    protected override void OnParentChanged()
    {
        base.OnParentChanged();
        MarkLayoutDirty();
    }

    void Subscribe()
    {
        if (subscription.IsActive) return;
        subscription = TextBroadcasts.Add(this);
        SyncAssetSubscriptions();
        // Presets may also have gone meanwhile.
        if (styleRuntime is not null || stylePresets is { Count: > 0 } || GlobalStylePreset is not null) RuntimeStyles.Listen();
    }

    void Unsubscribe()
    {
        if (!subscription.IsActive) return;
        TextBroadcasts.Remove(ref subscription);
        SyncAssetSubscriptions();
        styleRuntime?.Unlisten();
    }

    void SyncAssetSubscriptions()
    {
        FontAudience.All.Rewire(ref fontMembership, subscription.IsActive ? font : null, this);
        FontAudience.All.Rewire(ref fontStackMembership, subscription.IsActive ? fontStack : null, this);
    }

    void ApplyFontAssetChange()
    {
        SyncAssetSubscriptions();
        SetDirty(GlyphoraDirty.Font);
    }

    internal void OnSettingsChanged(in StateChange change)
    {
        if (useGlobalStylePreset && Affects(change, GlyphoraSettings.Members.GlobalStylePreset))
            RuntimeStyles.ReconcilePresets(setDirty: change.Kind != StateChangeKind.Reset);
        var isNormalization = Affects(change, GlyphoraSettings.Members.FontNormalizeMetric) || Affects(change, GlyphoraSettings.Members.FontNormalizeTarget);
        if (isNormalization) FontProvider?.SetNormalization(GlyphoraSettings.FontNormalizeMetric, GlyphoraSettings.FontNormalizeTarget);

        if (Affects(change, GlyphoraSettings.Members.SystemFont)) SetDirty(GlyphoraDirty.Font);
        else if (isNormalization || Affects(change, GlyphoraSettings.Members.VirtualizationThreshold)
            || Affects(change, GlyphoraSettings.Members.Language) || Affects(change, GlyphoraSettings.Members.Dictionaries)) SetDirty(GlyphoraDirty.Text);
        else if (Affects(change, GlyphoraSettings.Members.LineHeightMode) || Affects(change, GlyphoraSettings.Members.LineHeightScale)) MarkLayoutDirty();

        static bool Affects(in StateChange change, StateMember member) => GlyphoraSettings.Affects(change, member);
    }

    /// <summary>The text may have become too small to be read, or large enough.</summary>
    internal void OnScreenResized()
    {
        if (Window is { } window && !window.CoversViewport()) window.Invalidate();
    }

    internal void OnAtlasEntriesCleared()
    {
        if (TextProcessor is not null) TextProcessor.HasValidGlyphsInAtlas = false;
        missingGlyphTries = 0;
        if (meshRefs.DropMissing() | contentRefs.DropMissing()) SetAppearanceDirty();
    }

    /// <summary>Makes what processing needs. False when the text can't be processed.</summary>
    bool ValidateAndInitialize()
    {
        if (isDeinitializing) return false;
        TextProcessor ??= new(Buffers ??= new());
        EnsureAttributeParserCreated();
        ResolveSource();
        Buffers!.EnsureRentBuffers(sourceText.Length);
        if (FontProvider is not null) return true;

        FontProvider = new(font, fontStack, ShapingFontSize, GlyphoraSettings.FontNormalizeMetric, GlyphoraSettings.FontNormalizeTarget);
        if (FontProvider.PrimaryFont is null)
        {
            DeInit(isDestroying: false);
            return false;
        }
        SetMeshGenerator(new(FontProvider, Buffers));
        TextProcessor.SetFontProvider(FontProvider);
        return true;
    }

    /// <summary>Without styles there is no parser, and all characters are text.</summary>
    internal bool EnsureAttributeParserCreated()
    {
        if (isDeinitializing) return false;
        var isNew = AttributeParser is null && HasAnyStyles;
        if (isNew)
        {
            Buffers ??= new();
            AttributeParser = new(this);
            try
            {
                RuntimeStyles.AttachParser();
            }
            catch (Exception error)
            {
                var parser = AttributeParser;
                AttributeParser = null;
                try
                {
                    parser.Release();
                }
                catch (Exception second)
                {
                    throw new AggregateException(error, second);
                }
                throw;
            }
            StyleGraphChanged?.Invoke();
        }
        if (AttributeParser is not null && TextProcessor is not null && !isParserSubscribed)
        {
            TextProcessor.Parsed.Subscribe(AttributeParser.Apply);
            isParserSubscribed = true;
        }
        return isNew;
    }

    private protected void DeInit(bool isDestroying)
    {
        var wasDeinitializing = isDeinitializing;
        isDeinitializing = true;
        try
        {
            pointers?.Reset();
            meshRefs.Return();
            contentRefs.Return();
            if (!isDestroying) ClearAllRenderers();
            ReleaseStyleRuntime();
            foreach (var rule in Projection.Chrome ?? []) rule?.Style?.Destroy();
            SetDirty(GlyphoraDirty.Text);
            layerOrder?.Clear();
            Deinitializing?.Invoke();
            TextProcessor?.Dispose();
            TextProcessor = null;
            FontProvider?.Dispose();
            FontProvider = null;
            DisposeMeshGenerator();
            OnDeInit();
            Buffers?.EnsureReturnBuffers();
            UnregisterDirty();
        }
        finally
        {
            isDeinitializing = wasDeinitializing;
        }
    }
}
