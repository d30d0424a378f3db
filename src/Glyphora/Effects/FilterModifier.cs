/*
 * Turns a colour filter into one matrix per text range and folds those matrices into the colour of
 * single code points. Enabling registers the modifier with the mesh generator's filters; each
 * apply pass empties the spans and OnApply refills them. AccumulateFilter then reads the spans, so
 * it reflects the ranges applied since the last clearing.
 */
namespace Halvane;

[GenerateParameters]
[TypeGroup("Appearance", 7), TypeDescription("Recolours everything below it — greyscale, saturation, tint, and other colour filters.")]
public partial class FilterModifier : BaseModifier, ILayer, IModifierCommitChanges
{
    [StateProperty(nameof(ApplyFilterChange)), StateLink(nameof(OnFilterStateChanged)), TypeSelector] ColorFilter? filter =
        new GrayscaleFilter();

    /// <summary>From 0 for no change to 1 for the filter as it is.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Essential] float strength = 1;

    PooledBuffer<(TextRange Range, ColorMatrix Matrix)> spans;

    public int LayerSequence { get; set; }
    public bool RendersBehindFill => false;
    public bool ClaimsFill => false;
    public GlyphoraCommitChanges CommitChanges => GlyphoraCommitChanges.Appearance;

    internal bool HasSpans => spans.count > 0;

    public override string ToString() => filter?.ToString() ?? "Filter";

    /// <summary>Adds what this does to a code point after what a matrix does.</summary>
    internal void AccumulateFilter(int cluster, ref ColorMatrix matrix)
    {
        // Overlapping ranges compound in the order they were applied; a cluster outside them all
        // leaves the matrix as it came.
        foreach (ref readonly var span in spans.Span)
            if (span.Range.Contains(cluster)) matrix = ColorMatrix.Multiply(span.Matrix, matrix);
    }

    protected override void OnEnable()
    {
        spans.FakeClear();
        Owner!.MeshGenerator?.filters.Register(this);
        filter?.Changed += OnFilterStateChanged;
    }

    protected override void OnDisable()
    {
        Owner!.MeshGenerator?.filters.Unregister(this);
        filter?.Changed -= OnFilterStateChanged;
    }

    protected override void OnDestroy() => spans.Return();
    protected override void BeforeApply() => spans.FakeClear();

    protected override void OnApply(in RangeApplyContext context)
    {
        if (filter is null) return;
        // Out-of-range strengths are clamped: 1.5 counts as 1, and -0.2 as 0, which yields the
        // identity and so adds no span below.
        var share = Math.Clamp(Param.Strength.Resolve(this, context), 0, 1);
        var matrix = ColorMatrix.Lerp(ColorMatrix.Identity, filter.ToMatrix(), share);
        if (!matrix.IsIdentity && !context.Segment.IsPoint) spans.Add((context.Segment.Range, matrix));
    }

    /// <summary>The state link is for a modifier in a preset. One that a text applies listens by itself.</summary>
    void ApplyFilterChange(StateMember member, ColorFilter? previous, ColorFilter? current)
    {
        // The subscription moves along with the filter, because OnDisable unsubscribes only from
        // the current one; a replaced filter would otherwise go on dirtying the mesh.
        if (IsInitialized)
        {
            previous?.Changed -= OnFilterStateChanged;
            current?.Changed += OnFilterStateChanged;
        }
        MarkMeshDirty(member);
    }

    void OnFilterStateChanged(IStateChangeSource source, in StateChange change) =>
        MarkNestedStateChanged(GlyphoraDirty.Mesh, source, change);
}
