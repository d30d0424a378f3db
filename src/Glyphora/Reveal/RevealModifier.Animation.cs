using Zarnock.Engine;
using Zarnock.Engine.Loop;

namespace Halvane;

// Time for what has crossed the frontier, and the way of each glyph to those who change its look.
partial class RevealModifier
{
    readonly RevealAnimations animations = new();
    double capturedNow, manualTime;
    RevealGlyphHandler? glyphRevealing;

    /// <summary>The unit of the last glyph, which the next is likely to share.</summary>
    TextRange cachedUnitSpan;

    /// <summary>The text whose frames are listened to, while something moves.</summary>
    GlyphoraBase? ticking;
    Action? refreshTick;

    /// <summary>For each glyph that is drawn of a range. Its progress is how far the frontier has passed its unit.</summary>
    public event RevealGlyphHandler? GlyphRevealing
    {
        add => SetGlyphRevealing(glyphRevealing + value);
        remove => SetGlyphRevealing(glyphRevealing - value);
    }

    bool HasGlyphHandler => hasSerializedHandlers || glyphRevealing is not null;
    bool NeedsAnimationTick => animations.IsActive && clock != PlaybackClock.Manual;

    /// <summary>Moves the manual clock.</summary>
    public void AdvanceTime(float seconds)
    {
        manualTime += seconds;
        if (clock == PlaybackClock.Manual && animations.IsActive) Dirty(default);
    }

    void SetGlyphRevealing(RevealGlyphHandler? handlers)
    {
        var had = HasGlyphHandler;
        glyphRevealing = handlers;
        if (had != HasGlyphHandler) Dirty(default);
    }

    void CaptureClock() => capturedNow = clock switch
    {
        PlaybackClock.Scaled => GameHost.Current.Time.Now,
        PlaybackClock.Unscaled => GameHost.Current.Time.UnscaledNow,
        _ => manualTime,
    };

    /// <summary>What began by one clock has no end by another.</summary>
    void ApplyClockChange(StateMember member)
    {
        animations.Reset();
        Dirty(member);
    }

    void BeginPass()
    {
        cachedUnitSpan = default;
        if (!Owner!.IsMeasuring) animations.Advance(capturedNow, Buffers!.codepoints.count);
    }

    void ResetAnimations()
    {
        states.Return();
        animations.Reset();
        HoldTick(null);
    }

    void RefreshTick() => HoldTick(IsInitialized && NeedsAnimationTick ? Owner : null);

    void HoldTick(GlyphoraBase? text)
    {
        if (text == ticking) return;
        if (EngineObject.Exists(ticking)) ticking.FrameUpdated -= RequestAnimationFrame;
        ticking = text;
        if (EngineObject.Exists(ticking)) ticking.FrameUpdated += RequestAnimationFrame;
    }

    void RequestAnimationFrame() => Dirty(default);

    void OnGlyph()
    {
        var cluster = Generator.currentCluster;
        if (!HasGlyphHandler || (uint)cluster >= (uint)units.Length) return;
        var (index, ordinal) = (units.RangeOf[cluster], units.Ordinals[cluster]);
        if ((uint)index >= (uint)WrittenCount || ordinal == None) return;

        var (state, hiding, phase) = (states[index], animations.IsHiding(cluster), animations.Phase(cluster));
        if (phase < 1) ranges[index].Entry?.HandlerFor(hiding)?.Apply(Describe(hiding).WithProgress(phase));
        glyphRevealing?.Invoke(Describe(state.receding));

        RevealGlyphInfo Describe(bool leaves) => new(Owner!, Generator, cluster, UnitSpanOf(cluster), ordinal, state.total, state.front, leaves);
    }

    TextRange UnitSpanOf(int cluster)
    {
        if (cachedUnitSpan.Contains(cluster)) return cachedUnitSpan;
        var (start, end) = (cluster, cluster + 1);
        while (start > 0 && IsSameUnit(start - 1)) start--;
        while (end < units.Length && IsSameUnit(end)) end++;
        return cachedUnitSpan = TextRange.Between(start, end);

        bool IsSameUnit(int other) => units.RangeOf[other] == units.RangeOf[cluster] && units.Ordinals[other] == units.Ordinals[cluster];
    }
}
