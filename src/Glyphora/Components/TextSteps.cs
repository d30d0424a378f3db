using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// What a frame does with one text, step by step; <see cref="ChangedTexts"/> calls them. Those that may run on other threads read the engine's side of things
/// from what <see cref="Capture"/> has kept.
/// </summary>
sealed class TextSteps(GlyphoraBase text)
{
    /// <summary>Who keeps asking for another round of the commit gets it in the next frame.</summary>
    const int MostCommitRounds = 16;

    /// <summary>A glyph that an atlas hasn't taken by then it never will.</summary>
    const int MostMissingGlyphTries = 3;

    /// <summary>Keep the glyphs in the atlases: those of the mesh that is shown, and those of the next.</summary>
    GlyphAtlasRefs meshRefs, contentRefs;
    int missingGlyphTries;

    /// <summary>The part of the mesh that will be seen, and half as much again around it; null for all of it.</summary>
    Rect? capturedWindow;

    OrderedEvent? beforeMesh;
    List<Action>? postCommitActions;

    // Told to the text's listeners, in this order: see the events of the same names there.
    public event Action? Rebuilding, GlyphsFiled;
    public event Action<GlyphoraCommitChanges>? CommitFinalizing, Committed;
    public event Action? LayoutCommitted;

    public OrderedEvent BeforeMesh => beforeMesh ??= new();

    /// <summary>The text's box as the other threads see it.</summary>
    public Rect CapturedRect { get; private set; }

    /// <summary>How long its lines may be.</summary>
    public float CapturedWidth { get; private set; }

    /// <summary>The markup at hand has been read.</summary>
    public bool IsParsed { get; set; }

    /// <summary>The text was read, and its glyphs are still to be found.</summary>
    public bool IsFirstPassPending { get; private set; }

    TextProcessor? Processor => text.TextProcessor;
    TextProcessor? ShapedProcessor => Processor is { HasValidFirstPassData: true } processor ? processor : null;

    /// <summary>Runs something once, after the next commit. Asking twice for the same is asking once.</summary>
    public void QueuePostCommit(Action? action)
    {
        if (action is null || postCommitActions?.Contains(action) == true) return;
        (postCommitActions ??= new(4)).Add(action);
    }

    /// <summary>The atlases may take by now what they hadn't room for.</summary>
    public void AllowMissingGlyphs() => missingGlyphTries = 0;

    /// <summary>The layout may have moved the text.</summary>
    public void RefreshViewport()
    {
        if (text.Document is null) text.viewport?.Refresh();
    }

    public void Capture()
    {
        CaptureBox();
        capturedWindow = text.viewport is null ? null : FindMeshWindow(text.viewport);
        if (text.IsGreeked) text.Window!.CaptureBarSpan();
        text.EnsureAttributeParserCreated();
        text.LayerOrder.Assign();
    }

    /// <summary>Again once the text has been read: its modifiers have a say in the width.</summary>
    public void CaptureBox()
    {
        CapturedRect = text.GetPaddedRect();
        CapturedWidth = text.LayoutWidth(CapturedRect);
    }

    Rect? FindMeshWindow(TextViewport viewport)
    {
        if (viewport.ShownWindow is not { } shown) return null;
        if (shown is { Width: > 0, Height: > 0 }) shown = new(shown.Position - shown.Size / 2, 2 * shown.Size);
        return text.RenderRootOffsetsGeometry ? ImageBounds.Translate(shown, -viewport.OffsetFor(CapturedRect)) : shown;
    }

    // From characters to glyphs. Another text may have disabled this one just before.

    public void DoFirstPass() => Processor?.EnsureFirstPass(ReadCleanText(), FirstPassSettings(text.ShapingFontSize));

    public void BeginAnalysis()
    {
        IsFirstPassPending = false;
        IsFirstPassPending = Processor?.BeginFirstPassA(ReadCleanText(), FirstPassSettings(text.ShapingFontSize)) == true;
    }

    public void BeginShaping()
    {
        if (IsFirstPassPending) Processor!.BeginFirstPassB();
    }

    public void FinishFirstPass()
    {
        if (!IsFirstPassPending) return;
        IsFirstPassPending = false;
        Processor!.FinishFirstPass();
    }

    /// <summary>The text without its markup, and its ranges known.</summary>
    public ReadOnlySpan<char> ReadCleanText()
    {
        if (!IsParsed && text.AttributeParser is { } parser)
        {
            if (text.Window is { } window) window.Parse(parser);
            else parser.Parse(text.RenderedText.Span, text.Projection);
        }
        IsParsed = true;
        return text.CleanText;
    }

    public TextProcessSettings FirstPassSettings(float size) => !text.CleanText.IsEmpty ? new() { fontSize = size, baseDirection = TextDirection.Auto } : new()
    {
        fontSize = size, baseDirection = text.ValueWhileEmpty(DirectionModifier.Param.Direction, TextDirection.Auto),
        hasLineWhileEmpty = text.AttributeParser?.HasListItem == true,
    };

    // From glyphs to the mesh.

    public void PrepareMesh()
    {
        if (text.MeshGenerator is not { } generator || ShapedProcessor is null) return;
        Rebuilding?.Invoke();
        var size = text.CurrentFontSize;
        if (text.AttributeParser is { HasPendingReapply: true } parser) parser.ReApplyPending();
        EnsurePositions();
        var window = generator.GlyphWindow;
        generator.FontSize = size;
        generator.RenderMode = text.RenderMode;
        // Alpha fades the whole text at once, overlaps and all: see GlyphoraBase.ApplyAlpha.
        generator.defaultColor = (Color32)text.Color.WithAlpha(1);
        generator.rectOffset = text.RenderRootOffsetsGeometry ? CapturedRect : ImageBounds.Translate(CapturedRect, text.WindowLocalOffset);
        generator.SetVisibleRect(capturedWindow);
        if (generator.GlyphWindow != window) Processor!.HasValidGlyphsInAtlas = false;
    }

    public void EnsurePositions()
    {
        if (ShapedProcessor is not { HasValidPositionedGlyphs: false } processor) return;
        var size = text.CurrentFontSize;
        processor.EnsureLines(CapturedWidth, size, text.WordWrap);
        PlaceGlyphs(processor, size);
        processor.HasValidGlyphsInAtlas = false;
    }

    void PlaceGlyphs(TextProcessor processor, float size)
    {
        var settings = text.CreateProcessSettings(CapturedWidth, CapturedRect.Height, size, text.WordWrap);
        var overflow = text.viewport?.Overflow ?? default;
        Place(overflow);
        if (text.viewport is not { } viewport) return;
        // Only now is it known how large the text is.
        var bounds = processor.LayoutBounds;
        var (width, height) = text.IsWindowed ? (text.ContentWidth, text.ContentHeight) : (bounds.Width, bounds.Height);
        if (viewport.OverflowOf(width, height) is var actual && actual != overflow) Place(actual);
        text.Window?.CaptureMeasurements();

        void Place((bool Horizontal, bool Vertical) overflow)
        {
            settings.layout.horizontalAlignment = overflow.Horizontal ? HorizontalAlignment.Start : text.CleanText.IsEmpty ? text.AlignmentWhileEmpty : text.HorizontalAlignment;
            settings.layout.verticalAlignment = overflow.Vertical ? VerticalAlignment.Top : text.VerticalAlignment;
            processor.EnsurePositions(settings);
        }
    }

    public void CollectGlyphRequests()
    {
        if (ShapedProcessor is not { HasValidGlyphsInAtlas: false } || text.FontProvider is not { } fonts) return;
        var window = text.MeshGenerator?.GlyphWindow;
        if (text.IsGreeked)
        {
            text.Buffers!.RequestVirtualCodepoint(LineRenderHelper.UnderscoreCodepoint);
            window = default(Rect);
        }
        GlyphBatchRasterizer.Collect(text.Buffers!, fonts, text.RenderMode, window, ref meshRefs, ref contentRefs);
    }

    /// <summary>The atlases have all glyphs of the text now.</summary>
    public void ConfirmGlyphs()
    {
        if (ShapedProcessor is not { } processor || text.FontProvider is null) return;
        processor.HasValidGlyphsInAtlas = true;
        contentRefs.Commit(text.RenderMode);
    }

    public void RaiseGlyphsFiled()
    {
        if (ShapedProcessor is not null) GlyphsFiled?.Invoke();
    }

    public void GenerateMesh()
    {
        if (text.MeshGenerator is not { } generator) return;
        if (ShapedProcessor is not { } processor)
        {
            generator.GenerateMeshDataOnly(default, default);
            return;
        }
        var buffers = text.Buffers!;
        buffers.virtualPositionedGlyphs.FakeClear();
        beforeMesh?.Invoke();
        if (processor.HasSoftHyphens) SoftHyphens.Draw(text);
        if (text.IsGreeked) generator.GenerateMeshDataOnly(default, default);
        else generator.GenerateMeshDataOnly(processor.PositionedGlyphs, buffers.virtualPositionedGlyphs.Span);
    }

    // To the screen.

    public void ApplyMesh()
    {
        if (text.MeshGenerator is { HasGeneratedData: true } generator)
        {
            GlyphoraMaterialCache.EnsureAtlasSubscription();
            if (generator.missingAtlasGlyphs)
            {
                generator.missingAtlasGlyphs = false;
                if (missingGlyphTries++ < MostMissingGlyphTries)
                {
                    Processor!.HasValidGlyphsInAtlas = false;
                    text.SetAppearanceDirty();
                }
            }
            else missingGlyphTries = 0;
            text.ShowLayout(Processor!);
            meshRefs.Update(text.RenderMode, generator.usedGlyphKeys.Span, generator.usedColorKeys.Span, generator.usedFieldKeys.Span);
            generator.ReturnInstanceBuffers();
        }
        else text.DeInit(isDestroying: false);
        text.Turn.Dirty = GlyphoraDirty.None;
        text.CommitGeometry();
    }

    public void CompleteCommit()
    {
        if (text.Turn.HasFailed) return;
        FlushPostCommitActions();
        try
        {
            var changes = text.Turn.Changes;
            CommitFinalizing?.Invoke(changes);
            Committed?.Invoke(changes);
            LayoutCommitted?.Invoke();
            text.viewport?.TellMoves();
        }
        catch (Exception error)
        {
            Log.Exception(error, text);
        }
    }

    /// <summary>Actions may queue others: these still run now, within reason.</summary>
    void FlushPostCommitActions()
    {
        if (postCommitActions is not { Count: > 0 } actions) return;
        var done = 0;
        for (var round = 0; done < actions.Count && round < MostCommitRounds; round++)
            for (var end = actions.Count; done < end; done++)
                try
                {
                    actions[done]();
                }
                catch (Exception error)
                {
                    Log.Exception(error, text);
                }
        actions.RemoveRange(0, Math.Min(done, actions.Count));
    }

    // What ends otherwise.

    /// <summary>A step has failed: leaves nothing half done.</summary>
    public void Abort()
    {
        IsFirstPassPending = false;
        postCommitActions?.Clear();
        Processor?.AbortFirstPass();
        text.MeshGenerator?.ReturnInstanceBuffers();
    }

    /// <summary>Atlases were emptied. True when the text had glyphs there.</summary>
    public bool ForgetLostGlyphs()
    {
        if (Processor is { } processor) processor.HasValidGlyphsInAtlas = false;
        missingGlyphTries = 0;
        return meshRefs.DropMissing() | contentRefs.DropMissing();
    }

    /// <summary>Nothing of the text is shown any more.</summary>
    public void ReleaseGlyphs()
    {
        meshRefs.Return();
        contentRefs.Return();
    }

    public void Dispose() => beforeMesh?.Release();
}
