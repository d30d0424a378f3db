/*
 * Hides the undecoded tail of its ranges and draws hashed picks from the charset there. Resolve
 * turns progress and time into a ScrambleRange; before a mesh, HideCharacters marks code points,
 * and Substitute draws for the hidden ones. A running clock advances the time through
 * PhasePlayback and reports frames to InvalidatePhase. PrepareForParallel resolves the ranges
 * again, so new values need no new OnApply.
 */
using System.Numerics;

namespace Halvane;

[GenerateParameters, TypeGroup("Animation", 10), TypeDescription("Characters decode from random glyphs; drive Progress to decode.")]
public sealed partial class ScrambleModifier : SubstitutingModifier<ScrambleModifier.ScrambleRange>, IPhaseModifier
{
    /// <summary>Seven of 23 are seven, although the product falls just short.</summary>
    const float Rounding = 0.0001f;
    const int PickSeed = 7;

    /// <summary>How much of each range is decoded, from its start; of one that fills a long text, how much of the part around the view.</summary>
    [NumberStateProperty(nameof(MarkParamsDirty), Clamp01 = true), SlotlessParameter] float progress = 1;

    /// <summary>New characters in a second.</summary>
    [StateProperty(nameof(MarkParamsDirty)), SlotlessParameter] float rate = 12;
    [StateProperty(nameof(MarkTextDirty))] string? charset = "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789#$%&";
    [StateProperty(nameof(MarkParamsDirty)), SlotlessParameter, VisibleWhen(nameof(clock), nameof(PlaybackClock.Manual))] float phase;
    [StateProperty(nameof(ApplyClockChange))] PlaybackClock clock;

    PhasePlayback? playback;

    /// <summary>
    /// Memo retains the context for resolving the range again later; Step selects the set of random
    /// picks.
    /// </summary>
    public readonly record struct ScrambleRange(TextRange Text, float Progress, int Step, RangeApplyMemo Memo);

    private protected override byte HiddenBit => HiddenClusterBits.Scramble;
    private protected override string? Substitutes => charset;
    private protected override TextRange TextOf(in ScrambleRange range) => range.Text;

    /// <summary>
    /// The step is time multiplied by rate, rounded down: 0.5 seconds at rate 12 give step 6.
    /// Clamping progress keeps the decoded count within the range's characters.
    /// </summary>
    private protected override ScrambleRange Resolve(TextRange text, in RangeApplyContext context) => new(
        text, Math.Clamp(Param.Progress.Resolve(this, context), 0, 1),
        (int)Math.Floor(PhasePlayback.Phase(playback, Param.Phase.Resolve(this, context)) * Param.Rate.Resolve(this, context)), context.Retain());

    void MarkParamsDirty(StateMember member) => MarkRenderDirty(IsInitialized && ranges.count > 0, member);

    /// <summary>A text that is decoded rests.</summary>
    void InvalidatePhase(StateMember member)
    {
        foreach (ref readonly var range in ranges.Span)
            if (range.Progress < 1) MarkParamsDirty(member);
    }

    void ApplyClockChange(StateMember member)
    {
        // Before initialization the clock is only stored; OnEnable starts the playback with it.
        if (IsInitialized) PhasePlayback.Refresh(ref playback, Owner, clock, InvalidatePhase);
        MarkParamsDirty(member);
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        PhasePlayback.Refresh(ref playback, Owner, clock, InvalidatePhase);
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        // Detaches from frames but keeps the elapsed time, so enabling again continues from there.
        playback?.Suspend();
    }

    protected internal override void PrepareForParallel()
    {
        if (!IsInitialized) return;
        foreach (ref var range in ranges.Span) range = Resolve(range.Text, range.Memo.ToContext());
    }

    private protected override void HideCharacters(in ScrambleRange range)
    {
        var (text, count) = (range.Text, 0);
        for (var i = text.start; i < text.End; i++)
            if (BeginsCharacter(i, text) && !IsBlank(i)) count++;
        // Five visible characters at progress 0.5 give 2.5, so two are decoded and three hidden.
        var (decoded, isScrambled) = ((int)(count * range.Progress + Rounding), false);
        for (var i = text.start; i < text.End; i++)
        {
            // Decided at the start of a grapheme and kept for its other code points, so marks hide
            // with their base. Blanks stay visible and, by the short circuit, don't use up the
            // decoded count.
            if (BeginsCharacter(i, text)) isScrambled = !IsBlank(i) && decoded-- <= 0;
            if (isScrambled) Hide(i);
        }
    }

    /// <summary>
    /// The start of the range counts even inside a grapheme, so the state is set before its first
    /// use.
    /// </summary>
    bool BeginsCharacter(int index, TextRange text) => index == text.start || Buffers!.graphemeBreaks[index];
    bool IsBlank(int index) => Buffers!.codepoints[index] is var codepoint && (codepoint == ' ' || UnicodeData.IsMandatoryBreakChar(codepoint));

    private protected override void Substitute(in PositionedGlyph glyph, Vector2 pen)
    {
        foreach (ref readonly var range in ranges.Span)
        {
            if (!range.Text.Contains(glyph.cluster)) continue;
            // With 40 characters a hash of 0.5 picks index 20; Min keeps a product that reaches
            // the length inside the string.
            Draw(charset![Math.Min((int)(HashNoise.Hash01(glyph.cluster, range.Step, PickSeed) * charset.Length), charset.Length - 1)], glyph, pen);
            return;
        }
    }
}
