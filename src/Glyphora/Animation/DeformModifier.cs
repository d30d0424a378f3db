using System.Numerics;

namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 12), TypeDescription("Bends the glyph outline per pixel through a travelling noise field.")]
public sealed partial class DeformModifier : GlyphParamModifier<DeformModifier.Params>
{
    // In glyph heights: how far the outline moves, how many bumps it has, and how far these travel in a second.
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float amplitude = 0.02f;
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float scale = 5;
    [StateProperty(nameof(MarkParamsDirty))] Vector2 drift = new(0.5f, 0);

    /// <summary>The rows of the shader's table that this modifier holds. Each mesh writes them anew, from the first.</summary>
    readonly List<(int Row, DeformParams Value)> slots = [];
    int usedSlots;

    public readonly record struct Params(float Amplitude, float Scale, Vector2 Drift);

    protected override string AttributeKey => "deform";

    protected override Params ResolveParams(in RangeApplyContext context) => new(Param.Amplitude.Resolve(this, context), Param.Scale.Resolve(this, context), drift);

    protected override void OnEnable()
    {
        Owner!.MeshGenerator?.onRebuildStart.Subscribe(ResetSlotCursor);
        base.OnEnable();
    }

    protected override void OnDisable()
    {
        Owner?.MeshGenerator?.onRebuildStart.Unsubscribe(ResetSlotCursor);
        foreach (var (row, _) in slots) DeformFieldTable.Instance.Release(row);
        slots.Clear();
        ResetSlotCursor();
        base.OnDisable();
    }

    void ResetSlotCursor() => usedSlots = 0;

    private protected override void OnGlyph(GlyphoraMeshGenerator generator, int cluster, in Params p, double phase)
    {
        var face = generator.faceBaseIdx;
        if (p.Amplitude == 0 || face < 0 || generator.font is { IsColor: true }) return;
        // The noise comes round. After a day without that, a float would lose the way of a single frame.
        var period = DeformFieldTable.NoisePeriod / (double)p.Scale;
        var offset = new Vector2((float)(p.Drift.X * phase % period), (float)(p.Drift.Y * phase % period));
        var lane = DeformFieldTable.PackRowLane(generator.Uvs1[face].X, ResolveRow(new(p.Amplitude, p.Scale, offset)));
        foreach (ref var uv in generator.Uvs1.AsSpan(face, 4)) uv.X = lane;
        generator.hasDeformedGlyphs = true;
        if (generator.FaceGlyphH(face) is not (>= 1e-6f and var height)) return;
        // The bent outline must stay inside the quad, whose edges are read as far again outside of it.
        var (amplitude, most) = (Math.Abs(p.Amplitude), 0.5f / height);
        generator.ExpandQuad(face, Math.Min(amplitude, generator.ReserveReach(face, most, 2 * amplitude, raise: true)));
        generator.currentBend = Math.Min(2 * amplitude, most);
    }

    int ResolveRow(DeformParams value)
    {
        for (var i = 0; i < usedSlots; i++)
            if (slots[i].Value == value) return slots[i].Row;
        if (usedSlots == slots.Count) slots.Add((DeformFieldTable.Instance.Acquire(), default));
        var row = slots[usedSlots].Row;
        slots[usedSlots++] = (row, value);
        DeformFieldTable.Instance.Write(row, value);
        return row;
    }
}
