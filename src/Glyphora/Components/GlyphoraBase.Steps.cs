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
    bool firstPassPending;
    int missingGlyphTries;
    List<Action>? postCommitActions;

    /// <summary>The rectangle as the other threads see it.</summary>
    private protected Rect CapturedRect { get; private set; }
    float capturedLayoutWidth;

    readonly List<ILayer> stampLayers = [];
    readonly List<BaseModifier> stampModifiers = [];
    AttributeParser? stampParser;
    int stampStyleRevision = -1;

    /// <summary>Runs something once, after the next commit. Asking twice for the same is asking once.</summary>
    public void QueuePostCommit(Action? action)
    {
        if (action is null || postCommitActions?.Contains(action) == true) return;
        (postCommitActions ??= new(4)).Add(action);
    }

    /// <summary>For a layout that can't wait for the frame: makes sure that the text is shaped.</summary>
    private protected void EnsureFirstPassComplete()
    {
        if (TextProcessor is { HasValidFirstPassData: true } || !HasContent || !ValidateAndInitialize()) return;
        PrepareForParallel();
        DoFirstPass();
    }

    static TextProcessSettings FirstPassSettings(float size) => new() { fontSize = size, baseDirection = TextDirection.Auto };

    /// <summary>The text without its markup, and its ranges known.</summary>
    ReadOnlySpan<char> GetCleanText()
    {
        if (!isParsed) AttributeParser?.Parse(sourceText.Span, Projection);
        isParsed = true;
        return CleanText;
    }

    void DoFirstPass() => TextProcessor!.EnsureFirstPass(GetCleanText(), FirstPassSettings(ShapingFontSize));

    void DoFirstPassBeginA()
    {
        firstPassPending = false;
        firstPassPending = TextProcessor!.BeginFirstPassA(GetCleanText(), FirstPassSettings(ShapingFontSize));
    }

    void DoFirstPassBeginB()
    {
        if (firstPassPending) TextProcessor!.BeginFirstPassB();
    }

    void DoFirstPassFinish()
    {
        if (!firstPassPending) return;
        firstPassPending = false;
        TextProcessor!.FinishFirstPass();
    }

    private protected virtual void PrepareForParallel()
    {
        CapturedRect = GetPaddedRect();
        capturedLayoutWidth = LayoutWidth(CapturedRect);
        StampLayerSequences();
    }

    /// <summary>Tells every modifier that draws something when its turn is.</summary>
    void StampLayerSequences()
    {
        CollectStampTargets();
        var (behind, claimsFill) = (0, false);
        foreach (var layer in stampLayers)
        {
            if (layer.RendersBehindFill) behind++;
            claimsFill |= layer.ClaimsFill;
        }
        var (next, front) = (-behind - 1, 0);
        foreach (var layer in stampLayers) layer.LayerSequence = !claimsFill && layer.RendersBehindFill ? next++ : front++;
        foreach (var modifier in stampModifiers) modifier.PrepareForParallel();
        if (MeshGenerator is null) return;
        MeshGenerator.overlayBandStart = front;
        MeshGenerator.overlayBias = behind + front + 1;
    }

    void CollectStampTargets()
    {
        EnsureAttributeParserCreated();
        if (stampParser == AttributeParser && stampStyleRevision == StyleGraphRevision) return;
        ReleaseStampTargets();
        (stampParser, stampStyleRevision) = (AttributeParser, StyleGraphRevision);
        if (AttributeParser is null) return;
        foreach (var style in RuntimeStyles.Styles)
            if (style is { Enabled: true, IsValid: true, Modifier: { } modifier }) Add(modifier);
        for (var i = 0; i < Projection.Chrome?.Count; i++)
            if (Projection.Chrome[i]?.Style is { } modifier) Add(modifier);

        void Add(BaseModifier modifier)
        {
            stampModifiers.Add(modifier);
            CollectLayers(modifier);
        }
    }

    void CollectLayers(BaseModifier modifier)
    {
        if (modifier is ILayer layer) stampLayers.Add(layer);
        for (var i = 0; i < modifier.Children?.Count; i++)
            if (modifier.Children[i] is { } child) CollectLayers(child);
    }

    void ReleaseStampTargets()
    {
        stampLayers.Clear();
        stampModifiers.Clear();
        (stampParser, stampStyleRevision) = (null, -1);
    }

    void PrepareMeshData()
    {
        if (MeshGenerator is not { } generator || TextProcessor is not { HasValidFirstPassData: true } processor) return;
        Rebuilding?.Invoke();
        var size = CurrentFontSize;
        if (AttributeParser is { HasPendingReapply: true } parser) parser.ReApplyPending();
        if (!processor.HasValidPositionedGlyphs)
        {
            processor.EnsureLines(capturedLayoutWidth, size, wordWrap);
            var settings = CreateProcessSettings(capturedLayoutWidth, CapturedRect.Height, size, wordWrap);
            (settings.layout.horizontalAlignment, settings.layout.verticalAlignment) = (horizontalAlignment, verticalAlignment);
            processor.EnsurePositions(settings);
            processor.HasValidGlyphsInAtlas = false;
        }
        generator.FontSize = size;
        generator.RenderMode = renderMode;
        // Alpha fades the whole text at once, overlaps and all: see ApplyAlpha.
        generator.defaultColor = (Color32)Color.WithAlpha(1);
        generator.rectOffset = CapturedRect;
    }

    void CollectGlyphRequests()
    {
        if (TextProcessor is { HasValidFirstPassData: true, HasValidGlyphsInAtlas: false } && FontProvider is not null)
            GlyphBatchRasterizer.Collect(Buffers!, FontProvider, renderMode, MeshGenerator?.GlyphWindow, ref meshRefs, ref contentRefs);
    }

    void RaiseGlyphsFiled()
    {
        if (TextProcessor is { HasValidFirstPassData: true }) GlyphsFiled?.Invoke();
    }

    void DoGenerateMeshData()
    {
        if (MeshGenerator is not { } generator) return;
        if (TextProcessor is not { HasValidFirstPassData: true } processor)
        {
            generator.GenerateMeshDataOnly(default, default);
            return;
        }
        Buffers!.virtualPositionedGlyphs.FakeClear();
        beforeGenerateMesh?.Invoke();
        generator.GenerateMeshDataOnly(processor.PositionedGlyphs, Buffers.virtualPositionedGlyphs.Span);
    }

    void DoApplyMesh()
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
            UpdateRendering();
            meshRefs.Update(renderMode, generator.usedGlyphKeys.Span, generator.usedColorKeys.Span, generator.usedFieldKeys.Span);
            generator.ReturnInstanceBuffers();
        }
        else DeInit(isDestroying: false);
        CurrentDirtyFlags = GlyphoraDirty.None;
    }

    private protected void CompleteCommit()
    {
        if (processingException is not null) return;
        FlushPostCommitActions();
        try
        {
            CommitFinalizing?.Invoke(processingCommitChanges);
            Committed?.Invoke(processingCommitChanges);
            LayoutCommitted?.Invoke();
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
