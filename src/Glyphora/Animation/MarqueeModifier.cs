using Zarnock.Engine;

namespace Halvane;

public enum MarqueeMode : byte
{
    /// <summary>Runs on without end, copies of the text following a gap apart.</summary>
    Loop,
    /// <summary>Travels to the text's end and back.</summary>
    PingPong,
}

/// <summary>Moves the whole text, by the parameters of one of its ranges. Its mesh stays as it is meanwhile.</summary>
[GenerateParameters, TypeGroup("Animation", 13), TypeDescription("Scrolls the text through its box: an endless loop or back and forth.")]
public sealed partial class MarqueeModifier : StageModifier, IPhaseModifier
{
    /// <summary>Only the left and the right edge cut the text.</summary>
    const float VerticalReach = 100_000;
    const float OverflowEpsilon = 0.5f;

    [StateProperty(nameof(MarkMotionDirty)), Parameter, Essential] MarqueeMode mode;

    /// <summary>In a second; a negative one runs the other way.</summary>
    [StateProperty(nameof(MarkMotionDirty)), Parameter, Unit("px|em"), Essential] UnitValue speed = UnitValue.Em(2);

    /// <summary>Seconds for which the text rests at its start, and before it turns.</summary>
    [StateProperty(nameof(MarkMotionDirty)), Parameter] float pause = 1;
    [StateProperty(nameof(MarkMotionDirty)), Parameter, Unit("px|em|%"), VisibleWhen(nameof(mode), nameof(MarqueeMode.Loop))]
    UnitValue gap = UnitValue.Em(2);

    /// <summary>Also a text that fits its box.</summary>
    [StateProperty(nameof(MarkMotionDirty)), Parameter] bool always;

    /// <summary>How wide the edges are in which the text fades.</summary>
    [StateProperty(nameof(MarkMotionDirty)), Parameter, Unit("px|em")] UnitValue fade = UnitValue.Em(0);
    [StateProperty(nameof(MarkPhaseDirty)), SlotlessParameter, VisibleWhen(nameof(clock), nameof(PlaybackClock.Manual))] float phase;
    [StateProperty(nameof(MarkMotionDirty))] PlaybackClock clock;

    Glyphora? host;
    PhasePlayback? playback;
    RangeApplyMemo? applied;

    /// <summary>The text's rectangle; other threads can't ask for it.</summary>
    Rect frame;

    /// <summary>What was measured for the mesh that is being made, and for the one that is shown; null where it stands still.</summary>
    Travel? pending, travel;
    bool conflictReported;

    /// <param name="Home">What puts the text at its start.</param>
    /// <param name="Way">From there to the end of a run.</param>
    /// <param name="Speed">Negative for a text that goes back and forth and begins at its end.</param>
    /// <param name="Pause">In seconds.</param>
    /// <param name="Loops">A copy stands at the start when a run ends.</param>
    /// <param name="Fade">The width of the soft edges.</param>
    readonly record struct Travel(float Home, float Way, float Speed, float Pause, bool Loops, float Fade)
    {
        public float At(double elapsed)
        {
            if (Speed == 0 || Way == 0) return Home;
            var run = Math.Abs(Way / Speed);
            var cycle = (Loops ? 1 : 2) * (Pause + run);
            var time = (float)(elapsed - Math.Floor(elapsed / cycle) * cycle);
            var share = Math.Clamp((time - Pause) / run, 0, 1) - Math.Clamp((time - 2 * Pause - run) / run, 0, 1);
            return Home + Way * (Speed < 0 && !Loops ? 1 - share : share);
        }
    }

    string? Conflict => host!.Document is not null ? "text backed by a document is laid out a window at a time, with no whole line to move"
        : host.ViewportScroll is not null ? "another component already scrolls it" : null;

    protected override void OnEnable()
    {
        host = Owner as Glyphora
            ?? throw new NotSupportedException($"MarqueeModifier scrolls Canvas text only; {Owner!.GetType().Name} has no clip to scroll within.");
        (applied, pending) = (null, null);
        host.Committed -= OnCommitted;
        host.Committed += OnCommitted;
        base.OnEnable();
    }

    private protected override void ListenToStages(TextProcessor processor, GlyphoraMeshGenerator generator) => Listen(Owner!.BeforeGenerateMesh, OnBeforeGenerateMesh);

    /// <summary>The text stands still only with its next mesh: until then the modifier may be back.</summary>
    protected override void OnDisable()
    {
        base.OnDisable();
        playback?.Suspend();
        pending = null;
    }

    protected override void OnDestroy()
    {
        if (host is null) return;
        host.Committed -= OnCommitted;
        Release();
        host = null;
    }

    protected internal override void PrepareForParallel() => frame = Owner is { IsAttached: true } text ? text.Rect.Rect : default;
    protected override void BeforeApply() => applied = null;
    protected override void OnApply(in RangeApplyContext context) => applied ??= context.Retain();

    void MarkPhaseDirty(StateMember member)
    {
        if (Owner is null) MarkMeshDirty(member);
        else Place(member);
    }

    void MarkMotionDirty(StateMember member)
    {
        if (Owner is null) MarkMeshDirty(member);
        if (!IsInitialized || !host!.HasCommittedLayout) return;
        if (ReportConflict())
        {
            Release();
            return;
        }
        var measured = Measure(host.CommittedContentBounds, out var copies);
        if (copies != host.PresentedRepeat) host.SetDirty(GlyphoraDirty.Mesh);
        else Engage(pending = measured);
    }

    void OnBeforeGenerateMesh()
    {
        var copies = default(ContentRepeat);
        pending = Conflict is null ? Measure(Processor.LayoutBounds, out copies) : null;
        if (copies.IsActive) host!.PresentCopies(copies);
    }

    void OnCommitted(GlyphoraCommitChanges changes)
    {
        if (changes.HasFlag(GlyphoraCommitChanges.Content)) playback?.Rewind();
        ReportConflict();
        Engage(pending);
    }

    /// <summary>True when somebody else moves the text. That is logged once.</summary>
    bool ReportConflict()
    {
        var conflict = IsInitialized ? Conflict : null;
        if (conflict is not null && !conflictReported)
            Log.Exception(new InvalidOperationException($"MarqueeModifier cannot scroll '{host!.Node.Name}': {conflict}."), host);
        return conflictReported = conflict is not null;
    }

    Travel? Measure(Rect content, out ContentRepeat copies)
    {
        copies = default;
        if (applied is not { } memo) return null;
        var (box, em) = (host!.LayoutBox, host.CurrentFontSize);
        var context = memo.ToContext();
        if (content.Width <= 0 || !Param.Always.Resolve(this, context) && content.Width <= box.Width + OverflowEpsilon) return null;

        var isRtl = Buffers!.lines.Span is [{ IsRtl: true }, ..];
        var start = isRtl ? box.XMax - content.Width : box.XMin;
        var measured = new Travel(
            start - box.XMin - content.XMin, (isRtl ? 1 : -1) * (content.Width - box.Width), Param.Speed.Resolve(this, context).ResolvePx(em),
            Math.Max(Param.Pause.Resolve(this, context), 0), Param.Mode.Resolve(this, context) == MarqueeMode.Loop,
            Math.Max(Param.Fade.Resolve(this, context).ResolvePx(em), 0));
        if (!measured.Loops) return measured;

        var between = Param.Gap.Resolve(this, context);
        var period = content.Width + Math.Max(between.unit == UnitKind.Percent ? between.value / 100 * box.Width : between.ResolvePx(em), 0);
        // One more copy on the side that the text comes from.
        var fromRight = measured.Speed < 0 == isRtl ? 1 : 0;
        copies = new(
            period, Math.Min((int)MathF.Floor((frame.XMin - start - content.Width) / period) + fromRight, 0),
            Math.Max((int)MathF.Ceiling((frame.XMax - start) / period) + fromRight, 1));
        return measured with { Way = fromRight == 1 ? -period : period };
    }

    void Engage(Travel? next)
    {
        if (next is not { } measured)
        {
            Release();
            return;
        }
        travel = measured;
        host!.ClipContent(new(frame.X, frame.Y - VerticalReach, frame.Width, frame.Height + 2 * VerticalReach), new(2 * measured.Fade, 0));
        if (measured.Speed != 0) PhasePlayback.Refresh(ref playback, host, clock, Place);
        else playback?.Suspend();
        Place(default);
    }

    void Place(StateMember member)
    {
        if (travel is { } moving && applied is { } memo)
            host!.ScrollDisplacement = new(moving.At(PhasePlayback.Phase(playback, Param.Phase.Resolve(this, memo.ToContext()))), 0);
    }

    void Release()
    {
        playback?.Suspend();
        if (travel is null || !EngineObject.Exists(host)) return;
        travel = null;
        host.ScrollDisplacement = default;
        host.ReleaseContentClip();
        if (host.PresentedRepeat.IsActive) host.SetDirty(GlyphoraDirty.Mesh);
    }
}
