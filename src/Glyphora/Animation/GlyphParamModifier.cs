namespace Halvane;

/// <summary>
/// Moves each glyph of its ranges by a formula of time and of the glyph's place in the text. Parameters are read once for each range and mesh; a
/// change of them, and each tick of the clock, costs only a new mesh.
/// </summary>
[GenerateParameters]
public abstract partial class GlyphParamModifier<TParams> : PooledAttributeModifier<int>, IPhaseModifier where TParams : struct
{
    [StateProperty(nameof(MarkParamsDirty)), SlotlessParameter, VisibleWhen(nameof(clock), nameof(PlaybackClock.Manual))] float phase;
    [StateProperty(nameof(ApplyClockChange))] PlaybackClock clock;

    PhasePlayback? playback;

    Channel? Pass => IsInitialized ? (Channel?)SharedChannel : null;

    protected abstract TParams ResolveParams(in RangeApplyContext context);

    /// <summary>Moves one glyph. The phase is in seconds.</summary>
    protected virtual void OnGlyph(GlyphHandle glyph, in TParams p, float phase) { }

    /// <summary>The same for those who need more of the generator.</summary>
    private protected virtual void OnGlyph(GlyphoraMeshGenerator generator, int cluster, in TParams p, double phase) =>
        OnGlyph(new GlyphHandle(generator), p, (float)phase);

    private protected sealed override AttributeChannel CreateChannel() => new Channel();

    protected void MarkParamsDirty(StateMember member) => MarkRenderDirty(Pass is { entries.count: > 0 }, member);

    void ApplyClockChange(StateMember member)
    {
        if (IsInitialized) PhasePlayback.Refresh(ref playback, Owner, clock, MarkParamsDirty);
        MarkParamsDirty(member);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        PhasePlayback.Refresh(ref playback, Owner, clock, MarkParamsDirty);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        playback?.Suspend();
    }

    protected sealed override void OnApply(in RangeApplyContext context)
    {
        Pass!.entries.Add(Resolve(context.Retain()));
        attribute!.FillRange(context.Segment.Range, Pass.entries.count);
        Buffers!.SeparateLetters(context.Segment.Range);
    }

    protected internal override void PrepareForParallel()
    {
        if (Pass is not { } pass) return;
        foreach (ref var entry in pass.entries.Span)
            if (entry.Owner == this) entry = Resolve(entry.Memo);
    }

    Entry Resolve(RangeApplyMemo memo)
    {
        var context = memo.ToContext();
        return new(this, memo, ResolveParams(context), PhasePlayback.Phase(playback, Param.Phase.Resolve(this, context)));
    }

    readonly record struct Entry(GlyphParamModifier<TParams> Owner, RangeApplyMemo Memo, TParams Params, double Phase);

    /// <summary>The attribute tells for each code point which entry it belongs to, counted from 1.</summary>
    sealed class Channel : AttributeChannel<int>
    {
        public PooledBuffer<Entry> entries;

        protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator)
        {
            entries.Clear();
            Listen(generator.onGlyph, OnGlyph);
        }

        protected override void OnBeginCycle() => entries.Clear();
        protected override void OnRelease() => entries.Return();

        void OnGlyph()
        {
            if ((uint)(CurrentValue - 1) >= (uint)entries.count) return;
            ref readonly var entry = ref entries[CurrentValue - 1];
            entry.Owner.OnGlyph(Generator, PlaceOf(Generator.currentCluster), entry.Params, entry.Phase);
        }

        /// <summary>
        /// Of a long text, another part may be laid out after the next scroll: what moves in it goes on as it was. Markup within a paragraph isn't counted.
        /// </summary>
        int PlaceOf(int cluster)
        {
            if (!glyphora!.IsWindowed) return cluster;
            var paragraph = buffers!.paragraphs[buffers.ParagraphAt(cluster)].cpStart;
            return glyphora.RenderedToDocumentCodepoint(paragraph) + cluster - paragraph;
        }
    }
}
