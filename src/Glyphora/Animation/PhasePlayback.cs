using Zarnock.Engine;

namespace Halvane;

/// <summary>Counts the time of one modifier while its text is shown, and tells it of each frame.</summary>
sealed class PhasePlayback
{
    readonly Action<StateMember> invalidate;
    GlyphoraBase? driven;
    PlaybackClock clock = PlaybackClock.Manual;

    /// <summary>In seconds. A float would stand still after a day or two.</summary>
    double elapsed;

    PhasePlayback(Action<StateMember> invalidate) => this.invalidate = invalidate;

    public static double Phase(PhasePlayback? playback, float resolved) => (playback?.elapsed ?? 0) + resolved;

    /// <summary>Runs a modifier's playback on a clock. One that has only ever been moved by hand needs none.</summary>
    public static void Refresh(ref PhasePlayback? playback, GlyphoraBase? owner, PlaybackClock clock, Action<StateMember> invalidate)
    {
        if (clock != PlaybackClock.Manual) playback ??= new(invalidate);
        playback?.Engage(owner, clock);
    }

    /// <summary>The time stays as it is.</summary>
    public void Suspend() => Engage(null, clock);

    public void Rewind() => elapsed = 0;

    void Engage(GlyphoraBase? owner, PlaybackClock next)
    {
        clock = next;
        if (next == PlaybackClock.Manual) (owner, elapsed) = (null, 0);
        if (owner == driven) return;
        if (EngineObject.Exists(driven)) driven.FrameUpdated -= Advance;
        driven = owner;
        if (EngineObject.Exists(driven)) driven.FrameUpdated += Advance;
    }

    void Advance()
    {
        elapsed += PlaybackTime.Delta(PlaybackTime.Source(clock));
        invalidate(default);
    }
}
