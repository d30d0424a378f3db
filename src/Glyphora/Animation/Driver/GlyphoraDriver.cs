/*
 * Plays clips against one running time, `phase`, and writes the resulting values into parameter
 * drives. Rebind turns the usable clips into drives, and runs again when the clips or the text's
 * style graph change. Ticks, Advance, seeks and changed ranges end in Apply, which has Fold turn
 * the phase into a time within the present pass, publishes that as progress and hands eased values
 * to the drives. Ticking needs both the playing flag and at least one bound clip, so SetPlaying is
 * called again whenever the drives change.
 */
using Zarnock.Engine;
using Zarnock.Engine.Scenes;

namespace Halvane;

/// <summary>Plays a timeline of clips on the text of its node.</summary>
public sealed partial class GlyphoraDriver : Component
{
    [StateList(nameof(OnClipsChanged)), StateLink(nameof(OnClipStateChanged))] List<GlyphoraDriverClip?> clips = [];

    /// <summary>The timeline lasts at least so many seconds, and at least as long as its clips.</summary>
    [StateProperty(nameof(Refresh))] float duration;
    [StateField(nameof(OnProgressChanged))] float progress;

    /// <summary>
    /// In the order of `clips`, without those that are disabled, lack a target or failed to bind;
    /// an index here is therefore no index into `clips`.
    /// </summary>
    readonly List<(GlyphoraDriverClip Clip, IParameterDrive Drive)> drives = [];
    GlyphoraBase? text;
    TickHandle tickHandle;

    /// <summary>Seconds since the run began; in an endless one, since it last came round. Before that it had made <see cref="cycle"/> passes.</summary>
    float phase;
    int cycle;
    float evaluated;
    /// <summary>
    /// The first keeps a wish to play until some clip binds; the second marks writes to `progress`
    /// that come from Publish.
    /// </summary>
    bool pendingEnablePlay, publishing;

    /// <summary>A run has played to its end. It stays there, also when other ranges make it longer or shorter.</summary>
    bool hasEnded;

    public PlaybackClock Clock { get; set; }

    /// <summary>A negative one plays backwards.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>How often the timeline is played; a negative number for ever.</summary>
    public int Cycles { get; set; } = 1;
    public MotionCycle CycleMode { get; set; }
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>The rows of a picture of the timeline.</summary>
    public int TimelineTracks { get; set; } = 1;

    public bool IsPlaying { get; private set; }
    public bool IsInfinite => Cycles < 0;

    /// <summary>Where the present pass stands, from 0 to 1.</summary>
    public float Progress { get => progress; set => Seek(value); }

    /// <summary>The same in seconds.</summary>
    public float Playhead { get => evaluated; set => MoveTo(Math.Max(value, 0)); }

    public float TimelineLength
    {
        get
        {
            // A clip that isn't bound counts no ranges and so lasts one member duration. A clip
            // with start 1, member duration 0.5, stagger 0.1 and four ranges ends at 1 + 0.5 + 0.3
            // = 1.8.
            var length = duration;
            foreach (var clip in clips)
                if (clip is not null) length = Math.Max(length, clip.Start + ClipLength(clip));
            return length;
        }
    }

    public void Play()
    {
        if (drives.Count == 0)
        {
            Log.Error("[GlyphoraDriver] No clip is bound; pick a parameter first.", this);
            return;
        }
        // A finite run that stands at its end starts over, while a paused one goes on from where
        // it is. Backwards, the start is the far end: with a run of 6 seconds and the phase at 0,
        // it begins at 6.
        if (!IsInfinite && RunLength(TimelineLength) is var run && (hasEnded || ReachedTerminal(run))) phase = Speed < 0 ? run : 0;
        hasEnded = false;
        SetPlaying(true);
        // Comes after SetPlaying, so that a run of no length can end within this same call.
        Apply();
    }

    public void Pause() => SetPlaying(false);

    public void Stop()
    {
        Pause();
        MoveTo(0);
    }

    /// <summary>
    /// Counts from the first pass, since MoveTo sets `cycle` back to 0.
    /// </summary>
    public void Seek(float normalized) => MoveTo(Math.Clamp(normalized, 0, 1) * TimelineLength);

    /// <summary>Whether it plays or not.</summary>
    public void Advance(float deltaTime)
    {
        // A step back lets go of the end. Otherwise Apply would put the phase there again and the
        // step would be lost.
        hasEnded &= Speed * deltaTime >= 0;
        phase += Speed * deltaTime;
        Apply();
    }

    /// <summary>How many ranges a clip moves.</summary>
    public int MemberCount(GlyphoraDriverClip? clip)
    {
        foreach (var (bound, drive) in drives)
            if (bound == clip && drive.IsAlive) return drive.Count;
        return 0;
    }

    public float ClipLength(GlyphoraDriverClip? clip) => clip?.Length(MemberCount(clip)) ?? 0;
    /// <summary>
    /// With a timeline of 4 seconds at progress 0.5, a clip that starts at 1 and lasts 2 stands at
    /// (2 - 1) / 2 = 0.5.
    /// </summary>
    public float ClipProgress(GlyphoraDriverClip? clip) => clip is null ? 0 : GlyphoraDriverClip.Share(TimelineLength * progress - clip.Start, ClipLength(clip));
    public float RunLength(float length) => IsInfinite ? float.PositiveInfinity : MotionCycles.Normalize(Cycles) * length;
    public bool ReachedTerminal(float run) => Speed < 0 ? phase <= 0 : phase >= run;

    public BaseModifier? ResolveTarget(StateNodeId node) => Exists(text) && node.IsValid ? text.FindModifierNode(node) : null;

    public ParameterDescriptor? FindBoundParameter(GlyphoraDriverClip? clip) =>
        clip is not null && ResolveTarget(clip.TargetNode) is { } target ? ParameterDescriptor.Find(target, clip.ParameterId) : null;

    protected override void OnEnabled()
    {
        ((IStateLinkGraph)this).RetainStateLinks();
        if ((text = Node.GetComponent<GlyphoraBase>()) is null) return;
        text.StyleGraphChanged += Rebind;
        text.Committed += OnCommitted;
        // Set before Rebind, which uses it up. If no clip binds yet, it waits for a later Rebind.
        pendingEnablePlay = PlayOnEnable;
        Rebind();
    }

    protected override void OnDisabled()
    {
        text?.StyleGraphChanged -= Rebind;
        text?.Committed -= OnCommitted;
        ((IStateLinkGraph)this).ReleaseStateLinks();
        (text, IsPlaying, pendingEnablePlay) = (null, false, false);
        // IsPlaying is already false here, so the SetPlaying within Release leaves it so.
        Release();
    }

    void OnClipsChanged() => Rebind();
    void OnClipStateChanged(IStateChangeSource source, in StateChange change) => Rebind();

    void OnProgressChanged()
    {
        // Without the test of `publishing`, the driver's own progress would come back as a seek
        // and wipe out the count of passes.
        if (!publishing && text is not null) Seek(progress);
    }

    /// <summary>A text that was empty or hidden has forgotten who drives it.</summary>
    void OnCommitted(GlyphoraCommitChanges changes)
    {
        if (drives is [var first, ..] && !first.Drive.IsAlive) Rebind();
    }

    void Refresh()
    {
        if (text is not null) Apply();
    }

    void Rebind()
    {
        Release();
        if (!Exists(text)) return;
        foreach (var clip in clips)
            if (clip is { Disabled: false, ParameterId.Length: > 0 } && ResolveTarget(clip.TargetNode) is { } target) Bind(clip, target);
        // Release took the tick away with the last drive but left IsPlaying as it was; this
        // resumes ticking if clips were bound.
        SetPlaying(IsPlaying);
        if (pendingEnablePlay && drives.Count > 0)
        {
            pendingEnablePlay = false;
            Play();
        }
        else Apply();
    }

    void Bind(GlyphoraDriverClip clip, BaseModifier target)
    {
        // A clip that can't be bound is logged and left out; the others still play. Where the
        // parameter has no serialized values beneath it, both ends must be given.
        if (ParameterDescriptor.Find(target, clip.ParameterId) is not { } parameter)
            Log.Error($"[GlyphoraDriver] {target.GetType().Name} declares no parameter '{clip.ParameterId}'.", this);
        else if (parameter.SerializedValues.Underlying is null && (clip.From is null || clip.To is null))
            Log.Error($"[GlyphoraDriver] From and To values for '{clip.ParameterId}' are required.", this);
        else
        {
            var drive = parameter.CreateDrive(clip.Query?.Build(target, parameter) ?? target.Ranges(), clip.From, clip.To, clip.Composition, clip.Priority);
            drive.Changed += Apply;
            drives.Add((clip, drive));
        }
    }

    void Release()
    {
        foreach (var (_, drive) in drives)
        {
            // Unsubscribed first, so that a change raised during the release can't run Apply on a
            // list that is being taken down.
            drive.Changed -= Apply;
            drive.Release();
        }
        drives.Clear();
        SetPlaying(IsPlaying);
    }

    void SetPlaying(bool value)
    {
        IsPlaying = value;
        CoreLoop.Updating.Toggle(ref tickHandle, OnTick, value && drives.Count > 0);
    }

    void OnTick()
    {
        if (Clock != PlaybackClock.Manual) Advance(PlaybackTime.Delta(PlaybackTime.Source(Clock)));
    }

    /// <summary>
    /// `cycle` and `hasEnded` must be reset before Apply, which would otherwise pull a finished run
    /// back to its end.
    /// </summary>
    void MoveTo(float time)
    {
        (phase, cycle, hasEnded) = (time, 0, false);
        Apply();
    }

    /// <summary>Also called when the text's ranges have changed, on the thread that parses it.</summary>
    void Apply()
    {
        var length = TimelineLength;
        // If a finished run of 2 seconds grows to 3 because ranges were added, the phase moves to
        // 3 and the text still shows the end.
        if (hasEnded && !IsInfinite) phase = RunLength(length);
        evaluated = Fold(length, out var pass);
        if (drives.Count == 0) return;
        Publish(length > 0 ? evaluated / length : 1);
        // On the way back Yoyo also mirrors the easing: a quadratic ease-in at ramp 0.25 gives 1 -
        // 0.75² = 0.4375, not 0.0625. Incremental adds the number of passes made, so halfway
        // through its second pass a linear clip gives 1.5.
        var (isBackwards, offset) = (CycleMode == MotionCycle.Yoyo && (pass & 1) != 0, CycleMode == MotionCycle.Incremental ? pass : 0);
        for (var i = 0; i < drives.Count; i++)
        {
            if (drives[i] is not (var clip, { IsAlive: true } drive)) continue;
            if (!Engaged(i, evaluated))
            {
                drive.Withhold();
                continue;
            }
            for (var member = 0; member < drive.Count; member++)
            {
                var ramp = clip.Ramp(member, evaluated);
                drive.Apply(member, isBackwards ? 1 - clip.Easing.Evaluate(1 - ramp) : offset + clip.Easing.Evaluate(ramp));
            }
        }
        // On another thread the values are written, but ending the run is left to a later call on
        // the main thread.
        if (IsPlaying && !IsInfinite && ReachedTerminal(RunLength(length)) && MainThread.IsCurrent)
        {
            Pause();
            // A backward run ends at 0, which no change of length can move, so it needs no mark.
            hasEnded = Speed > 0;
        }
    }

    /// <summary>The time within the present pass.</summary>
    float Fold(float length, out int pass)
    {
        pass = 0;
        if (length <= 0) return 0;
        var bounces = CycleMode is MotionCycle.Yoyo or MotionCycle.PingPong;
        // An endless run that bounces is folded by two passes at a time, there and back, so that
        // odd passes stay odd.
        var passes = IsInfinite ? bounces ? 2 : 1 : MotionCycles.Normalize(Cycles);
        // Floor also serves a negative phase: with a length of 2 and single passes, -0.5 gives
        // round -1, and the phase becomes 1.5.
        var rounds = IsInfinite ? (int)MathF.Floor(phase / (passes * length)) : 0;
        cycle = IsInfinite ? cycle + rounds * passes : 0;
        var end = passes * length;
        phase = Math.Clamp(phase - rounds * end, 0, end);
        // At the very end the division yields one pass too many: 6 / 2 = 3 for three passes,
        // numbered 0 to 2. The minimum keeps it in the last.
        var within = Math.Min((int)(phase / length), passes - 1);
        // The end is met exactly: something may begin only there.
        var local = phase < end ? Math.Clamp(phase - within * length, 0, length) : length;
        pass = cycle + within;
        // With a length of 2 and a phase of 2.5, the second pass is 0.5 seconds in and a bouncing
        // mode returns 1.5.
        return bounces && within % 2 == 1 ? length - local : local;
    }

    /// <summary>When clips compete, the one that began last is heard; before any has begun, the first to come.</summary>
    bool Engaged(int index, float time)
    {
        // `heard` stays -1 for a clip whose composition isn't Replace, as it competes with none,
        // not even itself; such a clip is engaged at any time.
        var (clip, heard) = (drives[index].Clip, -1);
        for (var i = 0; i < drives.Count; i++)
        {
            if (!drives[i].Drive.IsAlive || !clip.CompetesWith(drives[i].Clip)) continue;
            var (start, best) = (drives[i].Clip.Start, heard < 0 ? float.PositiveInfinity : drives[heard].Clip.Start);
            // With starts 0, 1 and 3 at time 2, the one from 1 wins. Among equal starts the later
            // in the list wins once begun, the earlier before that.
            if (start <= time ? best > time || start >= best : start < best) heard = i;
        }
        return heard < 0 || heard == index;
    }

    void Publish(float normalized)
    {
        publishing = true;
        // The flag is cleared even if a listener throws; left set, it would make later seeks
        // through `progress` go unheard.
        try { SetProgressState(normalized); }
        finally { publishing = false; }
    }
}
