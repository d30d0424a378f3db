/*
 * Hides, jerks or colour-splits glyphs by chance drawn from a hash of their cluster and the
 * current time step. Applying a range stores its resolved parameters in `paramSets` and writes
 * their number into `entryOf` for its code points, where OnGlyphEffect looks them up.
 * PrepareForParallel resolves the stored entries anew, so that time can move on without the ranges
 * being applied again. Coloured copies take two steps: Emit queues a duplicate along with its data
 * in `emitData`, and OnEmitQuad later fills in the quad.
 */
using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Time is cut into steps. In each, some glyphs vanish, or jerk and split into colours: always the same ones for the same step.</summary>
[GenerateParameters, TypeGroup("Animation", 9), TypeDescription("RGB-split glitch bursts.")]
public sealed partial class GlitchModifier : EffectModifier, IPhaseModifier
{
    // The share of the glyphs that is hit at full intensity, and of those the share that vanishes.
    const float MostHit = 0.4f, Vanishing = 0.12f;
    /// <summary>
    /// With an amplitude of 2 a glyph moves up or down by at most 0.4, and with a split of 3 the
    /// copies lie 1.8 to 4.2 away.
    /// </summary>
    const float VerticalJerk = 0.2f, LeastSplit = 0.6f, SplitRange = 0.8f;

    // Each question to chance has its own salt.
    const uint VanishSalt = 0x48180A9F, JerkXSalt = 0xC2B2AE35, JerkYSalt = 0x85655C6A, SplitSalt = 0x0ACAB8D4;

    static readonly Color32 magenta = new(255, 0, 255), cyan = new(0, 255, 255);

    /// <summary>
    /// At 0.5, a fifth of the glyphs is hit in a step (0.5 * 0.4), and 12% of those vanish.
    /// </summary>
    [NumberStateProperty(nameof(MarkParamsDirty), Clamp01 = true), Parameter, Essential] float intensity = 0.5f;

    // In pixels: how far the coloured copies lie from the glyph, and how far it jerks.
    [StateProperty(nameof(MarkParamsDirty)), Parameter, Essential] float split = 3;
    [StateProperty(nameof(MarkParamsDirty)), Parameter] float amplitude = 2;

    /// <summary>Steps in a second.</summary>
    [StateProperty(nameof(MarkParamsDirty)), Parameter] float rate = 12;
    [StateProperty(nameof(MarkParamsDirty)), SlotlessParameter, VisibleWhen(nameof(clock), nameof(PlaybackClock.Manual))] float phase;
    [StateProperty(nameof(ApplyClockChange))] PlaybackClock clock;

    PooledBuffer<Entry> paramSets;

    /// <summary>For each code point its entry, counted from 1.</summary>
    PooledBuffer<int> entryOf;

    /// <summary>The copies of one mesh. One without a colour has those of its glyph.</summary>
    PooledBuffer<(float OffsetX, Color32? Color)> emitData;
    PhasePlayback? playback;

    /// <summary>
    /// The memo is kept so that the same range can be resolved again later.
    /// </summary>
    readonly record struct Entry(RangeApplyMemo Memo, float Intensity, float Split, float Amplitude, int Step, LayerBlend Blend, bool ColorGlyphs);

    void MarkParamsDirty(StateMember member) => MarkRenderDirty(IsInitialized && paramSets.count > 0, member);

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

    protected override void OnDestroy()
    {
        base.OnDestroy();
        paramSets.Return();
        entryOf.Return();
        emitData.Return();
    }

    protected override void BeforeApply()
    {
        paramSets.Clear();
        // Sized first, as the span covers the count, then zeroed: 0 stands for a code point
        // outside the ranges.
        entryOf.SetCount(Buffers!.codepoints.count);
        entryOf.Span.Clear();
    }

    protected override void OnApply(in RangeApplyContext context)
    {
        var (entry, range) = (Resolve(context.Retain()), context.Segment.Range);
        paramSets.Add(entry);
        // Filled after the entry is added, so the count is its number from 1. Where ranges
        // overlap, the one applied later wins.
        entryOf.Span.Slice(range.start, range.length).Fill(paramSets.count);
        if (entry.ColorGlyphs) RequestColorGlyphField(range.start, range.End, reachEm: 0);
    }

    protected internal override void PrepareForParallel()
    {
        if (!IsInitialized) return;
        // Entries are replaced in place; their order must stay, as `entryOf` refers to them by
        // number.
        foreach (ref var entry in paramSets.Span) entry = Resolve(entry.Memo);
    }

    Entry Resolve(RangeApplyMemo memo)
    {
        var context = memo.ToContext();
        // At a rate of 12, a phase of 0.26 seconds gives 3.12 and so step 3. A rate of 0 holds
        // step 0, and the pattern stands still.
        var step = (int)Math.Floor(PhasePlayback.Phase(playback, Param.Phase.Resolve(this, context)) * Param.Rate.Resolve(this, context));
        return new(
            memo, Math.Clamp(Param.Intensity.Resolve(this, context), 0, 1), Param.Split.Resolve(this, context), Param.Amplitude.Resolve(this, context), step,
            ResolveBlend(context), ResolveColorGlyphs(context) == ColorGlyphPolicy.Apply);
    }

    protected override void ResetOwnRequests()
    {
        base.ResetOwnRequests();
        emitData.FakeClear();
    }

    protected override void OnGlyphEffect()
    {
        var generator = Generator;
        var (cluster, face) = (generator.currentCluster, generator.faceBaseIdx);
        // The unsigned comparison also turns away a negative cluster.
        if ((uint)cluster >= (uint)entryOf.count || entryOf[cluster] == 0) return;
        ref readonly var p = ref paramSets[entryOf[cluster] - 1];
        // Depends on cluster and step alone, so that meshes made within one step agree.
        var seed = (uint)cluster * 0x9E3779B9 ^ (uint)p.Step * 0x85EBCA6B;
        if (Chance(0) >= p.Intensity * MostHit) return;
        if (Chance(VanishSalt) < Vanishing)
        {
            foreach (ref var color in generator.Colors.AsSpan(face, 4)) color.A = 0;
            // Returning here also spares a vanished glyph its coloured copies.
            return;
        }
        // Brings chance from 0 to 1 into -1 to 1: 0.75 with an amplitude of 2 moves the glyph by
        // 1.
        generator.MoveFace((2 * Chance(JerkXSalt) - 1) * p.Amplitude, (2 * Chance(JerkYSalt) - 1) * p.Amplitude * VerticalJerk);

        var isColor = generator.font!.IsColor;
        // A colour glyph still jerks, but splits only if its range lets effects apply to colour
        // glyphs and a field for its face is found.
        if (p.Split <= 0 || isColor && !(p.ColorGlyphs && generator.TryGetColorFaceField(face, out _))) return;
        var (offset, filter) = ((LeastSplit + Chance(SplitSalt) * SplitRange) * p.Split, generator.filters.ResolveIndex(cluster, LayerSequence));
        // The tint goes through the glyph's own filter, if it has one, so that the copies are
        // filtered as well.
        Emit(-offset, filter == 0 ? cyan : generator.filters.GetMatrix(filter).Transform(cyan), p.Blend);
        Emit(offset, filter == 0 ? magenta : generator.filters.GetMatrix(filter).Transform(magenta), p.Blend);
        if (!isColor) Emit(0, null, p.Blend);

        // Dividing by 2 to the power of 32 brings the hash to between 0 and 1.
        float Chance(uint salt) => HashNoise.Hash(seed ^ salt) / 4294967296f;
    }

    void Emit(float offsetX, Color32? color, LayerBlend blend)
    {
        // The count before adding is the index that the new data will get, so the duplicate must
        // be queued first.
        EnqueueDuplicate(Generator.faceBaseIdx, emitData.count, blend);
        emitData.Add((offsetX, color));
    }

    protected override void OnEmitQuad(int sourceBaseIdx, int destBaseIdx, int payload)
    {
        var (generator, (offsetX, color)) = (Generator, emitData[payload]);
        generator.OffsetQuad(destBaseIdx, offsetX, 0);
        for (var i = 0; i < 4; i++)
        {
            var own = generator.Colors[sourceBaseIdx + i];
            // Alpha comes from the source vertex even for tinted copies, so a half-transparent
            // glyph has half-transparent copies.
            generator.Colors[destBaseIdx + i] = (color ?? own) with { A = own.A };
            generator.Uvs2![destBaseIdx + i] = Vector4.Zero;
            generator.Uvs3?[destBaseIdx + i] = Vector4.Zero;
        }
    }
}
