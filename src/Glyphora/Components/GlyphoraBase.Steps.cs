using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

// What a frame does with one text. Steps that may run on other threads read the engine's side of things from what was captured before.
partial class GlyphoraBase
{
    /// <summary>Who keeps asking for another round of the commit gets it in the next frame.</summary>
    const int MostCommitRounds = 16;

    /// <summary>A glyph that an atlas hasn't taken by then it never will.</summary>
    const int MostMissingGlyphTries = 3;

    GlyphAtlasRefs meshRefs, contentRefs;
    int missingGlyphTries;
    List<Action>? postCommitActions;

    /// <summary>The rectangle as the other threads see it.</summary>
    internal Rect CapturedRect { get; private set; }
    float capturedLayoutWidth;

    /// <summary>The part of the mesh that will be seen, and half as much again around it; null for all of it.</summary>
    Rect? capturedWindow;

    LayerOrder? layerOrder;
    internal LayerOrder LayerOrder => layerOrder ??= new(this);

    /// <summary>Runs something once, after the next commit. Asking twice for the same is asking once.</summary>
    public void QueuePostCommit(Action? action)
    {
        if (action is null || postCommitActions?.Contains(action) == true) return;
        (postCommitActions ??= new(4)).Add(action);
    }

    /// <summary>Shapes the text now, for a layout that can't wait for the frame.</summary>
    private protected void EnsureFirstPassComplete()
    {
        if (TextProcessor is { HasValidFirstPassData: true } || !HasContent || !ValidateAndInitialize()) return;
        PrepareForParallel();
        DoFirstPass();
    }

    TextProcessSettings FirstPassSettings(float size) => new() { fontSize = size, baseDirection = CleanText.IsEmpty ? EmptyTextDirection : TextDirection.Auto };

    /// <summary>An empty text has no ranges that a modifier could be applied to, but a caret stands in it.</summary>
    TextDirection EmptyTextDirection =>
        TryGetWholeTextStyle<DirectionModifier>(out var style) && CompositeModifier.FindLeaf(style.Modifier, typeof(DirectionModifier)) is DirectionModifier modifier
            ? DirectionModifier.Param.Direction.CascadeFrom(modifier, style.Modifier == modifier ? ModifierParameters.Default(style.DefaultParameter) : default)
            : TextDirection.Auto;

    /// <summary>The text without its markup, and its ranges known.</summary>
    ReadOnlySpan<char> GetCleanText()
    {
        if (!isParsed && AttributeParser is { } parser)
        {
            if (Window is null) parser.Parse(sourceText.Span, Projection);
            else Window.Parse(parser);
        }
        isParsed = true;
        return CleanText;
    }

    /// <summary>The text was read, and its glyphs are still to be found.</summary>
    internal bool IsFirstPassPending { get; private set; }

    internal void DoFirstPass() => TextProcessor!.EnsureFirstPass(GetCleanText(), FirstPassSettings(ShapingFontSize));

    internal void DoFirstPassBeginA()
    {
        IsFirstPassPending = false;
        IsFirstPassPending = TextProcessor!.BeginFirstPassA(GetCleanText(), FirstPassSettings(ShapingFontSize));
    }

    internal void DoFirstPassBeginB()
    {
        if (IsFirstPassPending) TextProcessor!.BeginFirstPassB();
    }

    internal void DoFirstPassFinish()
    {
        if (!IsFirstPassPending) return;
        IsFirstPassPending = false;
        TextProcessor!.FinishFirstPass();
    }

    internal virtual void PrepareForParallel()
    {
        CapturedRect = GetPaddedRect();
        capturedLayoutWidth = LayoutWidth(CapturedRect);
        capturedWindow = viewport is null ? null : ResolveMeshWindow(viewport);
        if (IsGreeked) Window!.CaptureBarSpan();
        EnsureAttributeParserCreated();
        LayerOrder.Assign();
    }

    Rect? ResolveMeshWindow(TextViewport viewport)
    {
        if (viewport.ShownWindow is not { } shown) return null;
        if (shown is { Width: > 0, Height: > 0 }) shown = new(shown.Position - shown.Size / 2, 2 * shown.Size);
        return RenderRootOffsetsGeometry ? ImageBounds.Translate(shown, -viewport.OffsetFor(CapturedRect)) : shown;
    }

    internal void RefreshViewport()
    {
        if (Document is null) viewport?.Refresh();
    }

    internal void PrepareMeshData()
    {
        if (MeshGenerator is not { } generator || TextProcessor is not { HasValidFirstPassData: true } processor) return;
        Rebuilding?.Invoke();
        var size = CurrentFontSize;
        if (AttributeParser is { HasPendingReapply: true } parser) parser.ReApplyPending();
        if (!processor.HasValidPositionedGlyphs)
        {
            processor.EnsureLines(capturedLayoutWidth, size, wordWrap);
            PlaceGlyphs(processor, size);
            processor.HasValidGlyphsInAtlas = false;
        }
        var window = generator.GlyphWindow;
        generator.FontSize = size;
        generator.RenderMode = renderMode;
        // Alpha fades the whole text at once, overlaps and all: see ApplyAlpha.
        generator.defaultColor = (Color32)Color.WithAlpha(1);
        generator.rectOffset = RenderRootOffsetsGeometry ? CapturedRect : ImageBounds.Translate(CapturedRect, WindowLocalOffset);
        generator.SetVisibleRect(capturedWindow);
        if (generator.GlyphWindow != window) processor.HasValidGlyphsInAtlas = false;
    }

    void PlaceGlyphs(TextProcessor processor, float size)
    {
        var settings = CreateProcessSettings(capturedLayoutWidth, CapturedRect.Height, size, wordWrap);
        var overflow = viewport?.Overflow ?? default;
        Place(overflow);
        if (viewport is null) return;
        // Only now is it known how large the text is.
        var bounds = processor.LayoutBounds;
        var (width, height) = IsWindowed ? (ContentWidth, ContentHeight) : (bounds.Width, bounds.Height);
        if (viewport.OverflowOf(width, height) is var actual && actual != overflow) Place(actual);
        Window?.CaptureMeasurements();

        void Place((bool Horizontal, bool Vertical) overflow)
        {
            settings.layout.horizontalAlignment = overflow.Horizontal ? HorizontalAlignment.Start : horizontalAlignment;
            settings.layout.verticalAlignment = overflow.Vertical ? VerticalAlignment.Top : verticalAlignment;
            processor.EnsurePositions(settings);
        }
    }

    internal void CollectGlyphRequests()
    {
        if (TextProcessor is not { HasValidFirstPassData: true, HasValidGlyphsInAtlas: false } || FontProvider is null) return;
        var window = MeshGenerator?.GlyphWindow;
        if (IsGreeked)
        {
            Buffers!.RequestVirtualCodepoint(LineRenderHelper.UnderscoreCodepoint);
            window = default(Rect);
        }
        GlyphBatchRasterizer.Collect(Buffers!, FontProvider, renderMode, window, ref meshRefs, ref contentRefs);
    }

    /// <summary>The atlases have all glyphs of the text now.</summary>
    internal void ConfirmGlyphs()
    {
        if (TextProcessor is not { HasValidFirstPassData: true } processor || FontProvider is null) return;
        processor.HasValidGlyphsInAtlas = true;
        contentRefs.Commit(renderMode);
    }

    internal void RaiseGlyphsFiled()
    {
        if (TextProcessor is { HasValidFirstPassData: true }) GlyphsFiled?.Invoke();
    }

    internal void DoGenerateMeshData()
    {
        if (MeshGenerator is not { } generator) return;
        if (TextProcessor is not { HasValidFirstPassData: true } processor)
        {
            generator.GenerateMeshDataOnly(default, default);
            return;
        }
        Buffers!.virtualPositionedGlyphs.FakeClear();
        beforeGenerateMesh?.Invoke();
        if (IsGreeked) generator.GenerateMeshDataOnly(default, default);
        else generator.GenerateMeshDataOnly(processor.PositionedGlyphs, Buffers.virtualPositionedGlyphs.Span);
    }

    internal void DoApplyMesh()
    {
        if (MeshGenerator is { HasGeneratedData: true } generator)
        {
            GlyphoraMaterialCache.EnsureAtlasSubscription();
            if (generator.missingAtlasGlyphs)
            {
                generator.missingAtlasGlyphs = false;
                if (missingGlyphTries++ < MostMissingGlyphTries)
                {
                    TextProcessor!.HasValidGlyphsInAtlas = false;
                    SetAppearanceDirty();
                }
            }
            else missingGlyphTries = 0;
            ResultSize = new Vector2(TextProcessor!.ResultWidth, TextProcessor.ResultHeight);
            (CommittedContentBounds, HasCommittedLayout) = (TextProcessor.LayoutBounds, true);
            if (Window is null) viewport?.RestoreAnchor(GetPaddedRect());
            UpdateRendering();
            meshRefs.Update(renderMode, generator.usedGlyphKeys.Span, generator.usedColorKeys.Span, generator.usedFieldKeys.Span);
            generator.ReturnInstanceBuffers();
        }
        else DeInit(isDestroying: false);
        CurrentDirtyFlags = GlyphoraDirty.None;
        CommitGeometry();
    }

    internal void CompleteCommit()
    {
        if (processingException is not null) return;
        FlushPostCommitActions();
        try
        {
            CommitFinalizing?.Invoke(marks.Processing);
            Committed?.Invoke(marks.Processing);
            LayoutCommitted?.Invoke();
            viewport?.TellMoves();
        }
        catch (Exception error)
        {
            Log.Exception(error, this);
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
                    Log.Exception(error, this);
                }
        actions.RemoveRange(0, Math.Min(done, actions.Count));
    }
}
