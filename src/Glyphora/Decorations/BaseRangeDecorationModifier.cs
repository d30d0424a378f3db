using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Draws something behind or over its ranges, and leaves their glyphs alone. Applying it only notes the ranges: they are drawn once the
/// text has shown where its glyphs ended up.
/// </summary>
public abstract partial class BaseRangeDecorationModifier : BaseModifier, IModifierCommitChanges
{
    /// <summary>See <see cref="RangeDecorationPriorities"/>.</summary>
    [StateProperty(nameof(ApplyPriorityChange))] int priority = RangeDecorationPriorities.Custom;

    readonly PaintResolver paintResolver = new();
    PooledBuffer<RangeApplyMemo> applications;
    RangeDecorationOutput? output;
    RangeGeometryIndex? geometry;
    bool outputDirty;

    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Appearance;

    protected abstract IPaintProvider? DecorationPaintProvider { get; }

    /// <summary>
    /// Whether <see cref="RangeDecorationContext.VisualGlyphs"/> is asked for, which has every glyph of every mesh recorded.
    /// </summary>
    protected virtual bool RequiresExactVisualGlyphs => true;

    /// <summary>Draws one range, on the main thread.</summary>
    protected abstract void OnBuildDecoration(in RangeDecorationContext context, ref RangeMeshWriter writer);

    protected virtual void OnDecorationEnable() { }
    protected virtual void OnDecorationDisable() { }
    protected virtual void OnDecorationDestroy() { }
    protected virtual void OnBeforeDecorationApply() { }
    protected virtual void OnDecorationApply(in RangeApplyContext context) { }
    protected virtual void OnPrepareDecorationForParallel() { }

    /// <summary>The next parameter if it is a paint, else the authored paint, else the colour.</summary>
    protected RangeDecorationPaint ResolveDecorationPaintSource(ref ParameterReader reader, in PaintRef authored, Color32 defaultColor) =>
        paintResolver.TryResolveLeading(ref reader, authored, out var paint, out var rampRow)
            ? new(paint, rampRow)
            : new(TextPaint.Solid(defaultColor));

    /// <summary>The same, and then the parameters that say how it lies.</summary>
    protected RangeDecorationPaint ResolveDecorationPaint(
        ref ParameterReader reader, in PaintRef authored, Color32 defaultColor,
        PaintMapping mapping, PaintProjectionKind shape, PaintFit fit, float angle, float scale, Vector2 offset)
    {
        var (paint, rampRow) = ResolveDecorationPaintSource(ref reader, authored, defaultColor);
        paint.ApplyProjection(ref reader, mapping, shape, fit, angle, scale, offset);
        return new(paint, rampRow);
    }

    /// <summary>The modifier's look is another, and maybe its provider too.</summary>
    protected void DecorationPresentationChanged()
    {
        if (IsInitialized) paintResolver.Watch(DecorationPaintProvider, DecorationPresentationChanged);
        outputDirty = true;
        MarkMeshDirty(default);
    }

    /// <summary>Has the ranges drawn anew, without applying anything again.</summary>
    protected void InvalidateDecorationOutput()
    {
        outputDirty = true;
        Owner?.SetDirty(GlyphoraDirty.Mesh, GlyphoraCommitChanges.Appearance);
    }

    protected internal sealed override void PrepareForParallel()
    {
        paintResolver.PrepareForParallel(DecorationPaintProvider);
        OnPrepareDecorationForParallel();
    }

    protected sealed override void OnOwnerReleased() => paintResolver.ReleaseSource();

    protected sealed override void OnEnable()
    {
        applications.Clear();
        output ??= new(Owner!, priority);
        output.SetRank(StyleRank);
        geometry = RangeGeometryIndex.For(Owner!);
        geometry.Retain(RequiresExactVisualGlyphs);
        Owner!.Committed += OnCommitted;
        paintResolver.Watch(DecorationPaintProvider, DecorationPresentationChanged);
        OnDecorationEnable();
    }

    protected sealed override void OnDisable()
    {
        try
        {
            OnDecorationDisable();
        }
        finally
        {
            Owner!.Committed -= OnCommitted;
            geometry?.Release(RequiresExactVisualGlyphs);
            geometry = null;
            paintResolver.Unwatch();
            paintResolver.ResetResolution();
            // The decoration goes together with the text that it belongs to.
            Owner.QueuePostCommit(output!.Clear);
        }
    }

    protected sealed override void OnDestroy()
    {
        try
        {
            OnDecorationDestroy();
        }
        finally
        {
            applications.Return();
            if (output is not null) Owner?.QueuePostCommit(output.Dispose);
            output = null;
        }
    }

    protected sealed override void BeforeApply()
    {
        applications.Clear();
        outputDirty = true;
        OnBeforeDecorationApply();
    }

    protected sealed override void OnApply(in RangeApplyContext context)
    {
        applications.Add(context.Retain());
        OnDecorationApply(context);
    }

    void OnCommitted(GlyphoraCommitChanges changes)
    {
        if (output is null || geometry is null || !outputDirty && (changes & GlyphoraCommitChanges.GlyphGeometry) == 0) return;
        paintResolver.ResetResolution();
        var writer = output.Begin();
        try
        {
            foreach (ref readonly var application in applications.Span) OnBuildDecoration(new(geometry, application), ref writer);
            output.Complete(ref writer);
            outputDirty = false;
        }
        catch
        {
            output.Complete(ref writer);
            output.Clear();
            throw;
        }
    }

    void ApplyPriorityChange(StateMember member)
    {
        if (output is not null) output.SetPriority(priority);
        else MarkMeshDirty(member);
    }
}
