namespace Halvane;

/// <summary>
/// Decorates glyphs with copies of their quads, as a layer under or over them. An effect asks for copies while the glyphs are made, and
/// fills them in once all glyphs are there.
/// </summary>
[GenerateParameters]
public abstract partial class EffectModifier : BaseModifier, ILayer
{
    /// <summary>How the effect composites with the layers rendered beneath it.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Inheritable] LayerBlend blend = LayerBlend.Inherit;

    /// <summary>How a projected gradient continues past its frame. Inherit uses the swatch's value.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Inheritable] PaintSpread paintSpread = PaintSpread.Inherit;

    /// <summary>Inherit uses the effect's own default.</summary>
    [StateProperty(nameof(MarkMeshDirty)), Parameter, Inheritable] ColorGlyphPolicy colorGlyphs = ColorGlyphPolicy.Inherit;

    PooledArrayAttribute<byte>? colorGlyphFieldAttribute;
    PooledBuffer<EmitRecord> emits;
    GlyphoraMeshGenerator? generator;

    readonly record struct EmitRecord(int SourceBaseIdx, int Payload, int Sequence, LayerBlend Blend);

    public int LayerSequence { get; set; }
    public virtual bool RendersBehindFill => false;
    public virtual bool ClaimsFill => false;

    protected virtual ColorGlyphPolicy DefaultColorGlyphPolicy => ColorGlyphPolicy.Skip;

    /// <summary>While a mesh is made.</summary>
    private protected GlyphoraMeshGenerator Generator => generator!;

    /// <summary>The effect's layer on glyphs without a fill: what belongs behind them stays there, whatever fills the text has elsewhere.</summary>
    internal int UnfilledSequence { get; set; }

    /// <summary>The effect's layer for the glyph at hand.</summary>
    private protected int GlyphSequence => UnfilledSequence == LayerSequence || Generator.IsFilled ? LayerSequence : UnfilledSequence;

    /// <summary>The same where it is drawn: lines that lie over the text take their effects along.</summary>
    private protected int CurrentSequence => GlyphSequence + Generator.sequenceBias;

    /// <summary>The glyph at hand in <see cref="OnGlyphEffect"/>.</summary>
    protected GlyphHandle CurrentGlyph => new(Generator);

    /// <summary>Names its face, for <see cref="EnqueueDuplicate(int, int, LayerBlend)"/>.</summary>
    protected int CurrentFace => Generator.faceBaseIdx;

    /// <summary>A copy in <see cref="OnEmitQuad"/>.</summary>
    protected GlyphHandle QuadAt(int baseIdx) => new(Generator, baseIdx);

    /// <summary>For each glyph, when its face is finished.</summary>
    protected abstract void OnGlyphEffect();

    /// <summary>Fills in a copy that was asked for. It has the face's place and field, and no colours yet.</summary>
    protected abstract void OnEmitQuad(int sourceBaseIdx, int destBaseIdx, int payload);

    /// <summary>A new mesh begins.</summary>
    protected virtual void ResetOwnRequests() => emits.FakeClear();

    /// <summary>All glyphs are there.</summary>
    protected virtual void OnFlush()
    {
        foreach (var (source, payload, sequence, emitBlend) in emits.Span)
            OnEmitQuad(source, ReserveQuad(Generator, source, sequence, emitBlend), payload);
    }

    protected override void OnEnable()
    {
        emits.FakeClear();
        Buffers!.PrepareAttribute(ref colorGlyphFieldAttribute, AttributeKeys.ColorGlyphField);
        generator = Owner!.MeshGenerator;
        generator?.onRebuildStart.Subscribe(ResetOwnRequests);
        generator?.onGlyph.Subscribe(OnGlyphEffect, GlyphoraMeshGenerator.GlyphGeometryConsumerOrder, StyleRank);
        generator?.onMainPassFinalize.Subscribe(OnFlush, 0, StyleRank);
    }

    protected override void OnDisable()
    {
        generator?.onRebuildStart.Unsubscribe(ResetOwnRequests);
        generator?.onGlyph.Unsubscribe(OnGlyphEffect);
        generator?.onMainPassFinalize.Unsubscribe(OnFlush);
        generator = null;
    }

    protected override void OnDestroy()
    {
        emits.Return();
        if (colorGlyphFieldAttribute is not null) Buffers?.ReleaseAttributeData(AttributeKeys.ColorGlyphField);
        colorGlyphFieldAttribute = null;
    }

    // Each takes the next token of a reader, or without one the token at the parameter's own place.
    protected LayerBlend ResolveBlend(ref ParameterReader reader, in RangeApplyContext context, LayerBlend inherited = LayerBlend.Normal) =>
        Param.Blend.ResolveNext(ref reader, this, context) is not LayerBlend.Inherit and var own ? own : inherited;

    protected LayerBlend ResolveBlend(in RangeApplyContext context, LayerBlend inherited = LayerBlend.Normal) =>
        Param.Blend.Resolve(this, context) is not LayerBlend.Inherit and var own ? own : inherited;

    protected PaintSpread ResolveSpread(ref ParameterReader reader, in RangeApplyContext context, PaintSpread inherited = PaintSpread.Clamp) =>
        Param.PaintSpread.ResolveNext(ref reader, this, context) is not PaintSpread.Inherit and var own ? own : inherited;

    protected ColorGlyphPolicy ResolveColorGlyphs(ref ParameterReader reader, in RangeApplyContext context) =>
        Param.ColorGlyphs.ResolveNext(ref reader, this, context) is not ColorGlyphPolicy.Inherit and var own
            ? own
            : DefaultColorGlyphPolicy;

    protected ColorGlyphPolicy ResolveColorGlyphs(in RangeApplyContext context) =>
        Param.ColorGlyphs.Resolve(this, context) is not ColorGlyphPolicy.Inherit and var own ? own : DefaultColorGlyphPolicy;

    /// <summary>Has the coloured glyphs of a range get a silhouette that reaches so far beyond them.</summary>
    protected void RequestColorGlyphField(int start, int end, float reachEm)
    {
        if (colorGlyphFieldAttribute is not null) ColorGlyphField.Request(colorGlyphFieldAttribute.WritableSpan(), start, end, reachEm);
    }

    protected void EnqueueDuplicate(int sourceBaseIdx, int payload = 0, LayerBlend blend = LayerBlend.Normal) =>
        EnqueueDuplicate(sourceBaseIdx, payload, blend, CurrentSequence);

    protected void EnqueueDuplicate(int sourceBaseIdx, int payload, LayerBlend blend, int sequence) =>
        emits.Add(new(sourceBaseIdx, payload, sequence, blend));

    /// <summary>Adds a copy of a face to the mesh, or the silhouette of a coloured one, and returns its first vertex.</summary>
    internal static int ReserveQuad(GlyphoraMeshGenerator generator, int sourceBaseIdx, int sequence, LayerBlend blend = LayerBlend.Normal)
    {
        generator.EnsureCapacity(4, 0);
        generator.EnsureUvBuffer(2);
        var dest = generator.vertexCount;
        var (vertices, uvs0, uvs1) = (generator.Vertices, generator.Uvs0, generator.Uvs1);
        generator.CopyQuadAttributes(sourceBaseIdx, dest);
        if (generator.TryGetColorFaceField(sourceBaseIdx, out var field))
        {
            ColorFieldQuad.Write(vertices, uvs1[sourceBaseIdx].Z, vertices, uvs0, uvs1, sourceBaseIdx, dest, field);
            generator.ReprojectOpacityRamp(sourceBaseIdx, dest);
        }
        else
        {
            Array.Copy(vertices, sourceBaseIdx, vertices, dest, 4);
            Array.Copy(uvs0, sourceBaseIdx, uvs0, dest, 4);
            Array.Copy(uvs1, sourceBaseIdx, uvs1, dest, 4);
        }
        generator.AddSdfQuad(sequence, dest, blend);
        generator.vertexCount += 4;
        return dest;
    }
}
