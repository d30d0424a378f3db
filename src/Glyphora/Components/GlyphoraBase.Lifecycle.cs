using System.Numerics;
using Zarnock.Engine.UI;

namespace Halvane;

// A disabled text keeps its settings and nothing else. What processing needs is made before the first frame that shows it.
partial class GlyphoraBase
{
    float lastPaddedWidth = -1, lastPaddedHeight = -1;
    Vector2 lastPivot;

    /// <summary>Hears of its fonts, its presets and the settings.</summary>
    internal bool IsSubscribed => subscriptions.IsActive;

    /// <summary>Between being enabled and being disabled.</summary>
    internal bool IsRunning { get; private set; }

    /// <summary>The height of the text's part of the rectangle is another one.</summary>
    public event Action? RectHeightChanged;

    internal event Action? RectWidthChanged;

    /// <summary>The text's own space begins elsewhere: rectangles in it mean other places.</summary>
    internal event Action? PivotChanged;

    /// <summary>All that was made for showing the text is about to be released.</summary>
    public event Action? Deinitializing;

    /// <summary>The styles still apply, for the last time.</summary>
    internal event Action? ReleasingStyles;

    /// <summary>Gets null when there is no generator any more.</summary>
    internal event Action<GlyphoraMeshGenerator?>? MeshGeneratorChanged;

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
        if (!source.IsOverridden && Window is null) RestoreSerializedSource();
        subscriptions.Start();
        // Presets may also have gone meanwhile.
        if (styleRuntime is not null || stylePresets is { Count: > 0 } || GlobalStylePreset is not null) RuntimeStyles.Listen();
        SetDirty(GlyphoraDirty.All);
        ticker?.Refresh();
    }

    protected override void OnAttached() => GetComponent<GlyphoraEditable>()?.MeetText();

    protected override void OnDisabled()
    {
        // Who saves the place at the end of the program may ask only then.
        viewport?.Reader = viewport.Reader;
        IsRunning = false;
        ticker?.Refresh();
        Unsubscribe();
        base.OnDisabled();
        DeInit(isDestroying: false);
    }

    protected override void OnDestroyed()
    {
        Unsubscribe();
        DeInit(isDestroying: true);
        ReleaseDocument(keepPosition: true);
        styleRuntime?.Dispose();
        attachments?.Dispose();
        attachments = null;
        source.Return();
        Steps.Dispose();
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
        var hasOtherPivot = Rect.Pivot != lastPivot;
        lastPivot = Rect.Pivot;
        if (hasOtherPivot) PivotChanged?.Invoke();
        if (AreClose(width, lastPaddedWidth))
        {
            if (IsWindowed) Viewport.Refresh();
            if (!IsWindowed || hasOtherPivot) MarkPositionsDirty();
            Layout.MarkResized(Rect);
            return;
        }
        lastPaddedWidth = width;
        RectWidthChanged?.Invoke();
        // Somebody, most often the layout, has asked for just this width before he gave it.
        if (tools.Processor?.CanReuseLines(width, ShapingFontSize, wordWrap) == true)
        {
            MarkPositionsDirty();
            Layout.MarkResized(Rect);
        }
        else MarkLayoutDirty();
    }

    protected override void OnParentChanged()
    {
        base.OnParentChanged();
        MarkLayoutDirty();
    }

    void Unsubscribe()
    {
        if (!IsSubscribed) return;
        subscriptions.Stop();
        styleRuntime?.Unlisten();
    }

    void ApplyFontAssetChange()
    {
        subscriptions.FollowFonts();
        OnFontChanged(GlyphoraDirty.Font);
    }

    /// <summary>The text has another font, or the one that it has is changed.</summary>
    internal void OnFontChanged(GlyphoraDirty flags)
    {
        if (flags != GlyphoraDirty.Mesh) Window?.ForgetSizes();
        SetDirty(flags);
    }

    internal void OnSettingsChanged(in StateChange change)
    {
        if (useGlobalStylePreset && Affects(change, GlyphoraSettings.Members.GlobalStylePreset))
            RuntimeStyles.ReconcilePresets(setDirty: change.Kind != StateChangeKind.Reset);
        var isNormalization = Affects(change, GlyphoraSettings.Members.FontNormalizeMetric) || Affects(change, GlyphoraSettings.Members.FontNormalizeTarget);
        if (isNormalization)
        {
            Window?.ForgetSizes();
            tools.FontProvider?.SetNormalization(GlyphoraSettings.FontNormalizeMetric, GlyphoraSettings.FontNormalizeTarget);
        }

        if (Affects(change, GlyphoraSettings.Members.SystemFont)) OnFontChanged(GlyphoraDirty.Font);
        if (isNormalization || Affects(change, GlyphoraSettings.Members.VirtualizationThreshold)
            || Affects(change, GlyphoraSettings.Members.Language) || Affects(change, GlyphoraSettings.Members.Dictionaries)) SetDirty(GlyphoraDirty.Text);
        if (Affects(change, GlyphoraSettings.Members.LineHeightMode) || Affects(change, GlyphoraSettings.Members.LineHeightScale))
        {
            Window?.ForgetSizes();
            MarkLayoutDirty();
        }

        static bool Affects(in StateChange change, StateMember member) => GlyphoraSettings.Affects(change, member);
    }

    /// <summary>The text may have become too small to be read, or large enough.</summary>
    internal void OnScreenResized()
    {
        if (Window is { } window && !window.CoversViewport()) window.Invalidate();
    }

    internal void OnAtlasEntriesCleared()
    {
        if (!IsResting && Steps.ForgetLostGlyphs()) SetAppearanceDirty();
    }

    /// <summary>Makes what processing needs. False when the text can't be processed.</summary>
    internal bool ValidateAndInitialize() => tools.TryPrepare();

    /// <summary>Without styles there is no parser, and all characters are text.</summary>
    internal bool EnsureAttributeParserCreated() => tools.EnsureParser();

    /// <summary>The main thread's last word before others may help with the text.</summary>
    internal virtual void PrepareForParallel() => Steps.Capture();

    internal void OnMeshGeneratorChanged(GlyphoraMeshGenerator? generator)
    {
        Window?.FollowGenerator(generator);
        MeshGeneratorChanged?.Invoke(generator);
    }

    /// <summary>Shows nothing any more, and lets go of all that was made for it.</summary>
    internal void DeInit(bool isDestroying)
    {
        StopResting();
        var wasClosed = tools.IsClosed;
        tools.IsClosed = true;
        try
        {
            ReleasingStyles?.Invoke();
            pointers?.Reset();
            Steps.ReleaseGlyphs();
            if (!isDestroying) ClearAllRenderers();
            styleRuntime?.DetachParser();
            tools.ReleaseParser();
            foreach (var rule in Projection.Chrome ?? []) rule?.Style?.Destroy();
            SetDirty(GlyphoraDirty.Text);
            layerOrder?.Clear();
            Deinitializing?.Invoke();
            tools.ReleaseProcessor();
            tools.ReleaseFonts();
            OnDeInit();
            Buffers?.EnsureReturnBuffers();
            Turn.Unregister();
        }
        finally
        {
            tools.IsClosed = wasClosed;
        }
    }
}
