using Zarnock.Engine.Loop;

namespace Zarnock.Engine.Motion;

/// <summary>
/// A movement that plays by itself from the next tween update on. It is over once it is killed, or has ended and nobody can replay it.
/// Callbacks come in this order: start, updates, complete, kill; then whoever awaits it goes on.
/// </summary>
public abstract class Tween
{
    /// <summary>Sums of frame times are rounded, and may miss the end by this much.</summary>
    private protected const double Tolerance = 1e-5;

    /// <summary>Seconds for which an endless movement goes on while nobody does anything.</summary>
    const double Patience = 20;

    Action? m_waiting;
    double m_time, m_lastUpdate;
    bool m_hasStarted, m_isUnderWay;

    private protected Tween(object? target, double duration)
    {
        Target = target;
        Duration = Math.Max(duration, 0);
        m_lastUpdate = Clock;
        Tweens.Add(this);
    }

    /// <summary>What it belongs to, for stopping it: any object or a text.</summary>
    public object? Id { get; internal set; }

    /// <summary>What it moves. Once this is destroyed, the tween ends as if killed.</summary>
    public object? Target { get; internal set => field = Tweens.Owner(value); }

    /// <summary>Seconds before the first round.</summary>
    public double Delay { get; internal set; }

    /// <summary>Seconds of one round.</summary>
    public double Duration { get; private protected set; }

    /// <summary>How many rounds; −1 is for ever.</summary>
    public int Loops { get; internal set; } = 1;
    public LoopKind LoopKind { get; internal set; }

    /// <summary>A step of a sequence stands still with its sequence, not by itself.</summary>
    public bool IsPaused { get; private set; }
    public bool IsComplete { get; private set; }
    public bool IsOver { get; private set; }

    /// <summary>How much of all rounds has played, 0 to 1. An endless tween tells it of the present round.</summary>
    public double ElapsedShare
    {
        get
        {
            if (IsComplete) return 1;
            var rounds = Duration > 0 ? Math.Max(m_time - Delay, 0) / Duration : 0;
            return IsEndless ? rounds % 1 : rounds / Math.Max(Loops, 1);
        }
    }

    internal TweenEase Ease { get; set; } = TweenEase.OutQuad;
    internal AnimationCurve? Curve { get; set; }
    internal bool IsRelative { get; set; }
    internal bool IsReusable { get; set; }
    internal bool IgnoresTimeScale { get; set { field = value; m_lastUpdate = Clock; } }
    internal Action? Started { get; set; }
    internal Action? Updated { get; set; }
    internal Action? Completed { get; set; }
    internal Action? Killed { get; set; }

    internal Sequence? Sequence { get; set; }
    internal bool HasStarted => m_hasStarted;
    internal bool IsEndless => Loops < 0 && Duration > 0;

    /// <summary>Seconds from the start of the delay to the end of the last round.</summary>
    internal double Length => IsEndless ? double.PositiveInfinity : Delay + Duration * Math.Max(Loops, 1);

    /// <summary>A step is over at its end, unless a sequence around it may come by again.</summary>
    bool CanReplay => IsReusable || Sequence is { } around && (around.Loops != 1 || !around.IsLinear || around.CanReplay);

    private protected bool IsLinear => Curve is null && Ease == TweenEase.Linear;

    /// <summary>Grows with every move: tells whether a callback has moved the tween elsewhere.</summary>
    private protected int MoveCount { get; private set; }

    double Clock => IgnoresTimeScale ? GameHost.Current.Time.UnscaledNow : GameHost.Current.Time.Now;

    /// <summary>Brings a value of an object to another. Moves floats, whole numbers, vectors and colours.</summary>
    public static Tween To<TTarget, TValue>(TTarget target, Func<TTarget, TValue> get, Action<TTarget, TValue> set, TValue end, float duration)
        where TTarget : notnull => Mix<TValue>.Exists
            ? new ValueTween<TTarget, TValue>(target, get, set, end, duration)
            : throw new NotSupportedException($"A tween can't move values of type {typeof(TValue).Name}.");

    /// <summary>Brings a value to another, wherever it is kept. What it belongs to is told by <c>SetTarget</c> or <c>SetId</c>.</summary>
    public static Tween To<TValue>(Func<TValue> get, Action<TValue> set, TValue end, float duration) =>
        To((get, set), static value => value.get(), static (value, v) => value.set(v), end, duration).SetTarget(null);

    /// <summary>Runs through the values from one to another.</summary>
    public static Tween FromTo<TValue>(TValue start, TValue end, float duration, Action<TValue> set) => To(() => start, set, end, duration);

    /// <summary>Calls something later.</summary>
    public static Tween After(float seconds, Action action) => new Sequence().AppendPause(seconds).Append(action);

    public void Pause() => IsPaused = true;

    public void Resume() => IsPaused = false;

    /// <summary>Puts everything back to where it was before the start, and waits there.</summary>
    public void Rewind()
    {
        Pause();
        Reset();
    }

    /// <summary>Plays again from the start, the delay included.</summary>
    public void Restart()
    {
        Reset();
        Resume();
    }

    /// <summary>
    /// Jumps to the end. All that would have happened on the way happens now; without callbacks, only the values move on.
    /// An endless tween has no end to jump to.
    /// </summary>
    public void Complete(bool withCallbacks = true)
    {
        if (IsOver || double.IsInfinity(Length)) return;
        MoveTo(Length, withCallbacks);
        // The sequence around a step would move it back in the next frame.
        if (Sequence is not null) End();
    }

    /// <summary>Stops where it is, or at its end.</summary>
    public void Kill(bool complete = false)
    {
        if (complete) Complete();
        End();
    }

    /// <summary>Awaiting a tween goes on at once when it completes or is killed.</summary>
    public TweenAwaiter GetAwaiter() => new(this);

    /// <summary>Ends with the tween, however that ends. Cancelling kills the tween and ends the task as cancelled.</summary>
    public async Task WaitAsync(CancellationToken token)
    {
        using (token.UnsafeRegister(static tween => ((Tween)tween!).Kill(), this)) await this;
        token.ThrowIfCancellationRequested();
    }

    /// <summary>The first round is about to play: the moment to read where things are.</summary>
    private protected abstract void Begin();

    /// <summary>Puts everything to a share of a round.</summary>
    private protected abstract void Move(int round, double share, bool withCallbacks);

    private protected abstract void MoveBeforeStart();

    private protected virtual void EndSteps() { }

    private protected float Eased(double share) => Curve?.Evaluate((float)share) ?? Ease.Evaluate((float)share);

    private protected bool IsBackwards(int round) => LoopKind == LoopKind.BackAndForth && round % 2 != 0;

    /// <summary>Seconds until it moves something.</summary>
    internal double UntilMove =>
        IsPaused || IsComplete || IsOver ? double.PositiveInfinity
        : m_time < Delay ? Delay - m_time
        : IsWaitingAt(m_time) ? double.PositiveInfinity
        : Updated is null && m_isUnderWay ? UntilMoveUnderWay
        : 0;

    /// <summary>The same once it has begun, where nobody wants to know of every frame.</summary>
    private protected virtual double UntilMoveUnderWay => 0;

    internal void Update()
    {
        var now = Clock;
        var delta = now - m_lastUpdate;
        m_lastUpdate = now;
        if (Target is EngineObject { IsDestroyed: true }) End();
        else if (!IsPaused && !IsComplete) MoveTo(PlayOnFrom(m_time, delta), withCallbacks: true);
    }

    /// <summary>
    /// The time that many seconds later. What moves for ever does so to draw the eye: where nobody has done anything for a while, it waits at
    /// the end of a round, and a game that stands open all day comes to rest. What goes on from round to round is work under way, and turns.
    /// </summary>
    internal double PlayOnFrom(double time, double seconds)
    {
        if (!DrawsEye || Math.Min(time - Delay, GameHost.Current.SinceInput) < Patience) return time + seconds;
        return Math.Min(time + seconds, Delay + Math.Ceiling((time - Delay) / Lap - Tolerance) * Lap);
    }

    bool DrawsEye => IsEndless && LoopKind != LoopKind.Continue;

    /// <summary>The rounds after which everything is back where it was.</summary>
    double Lap => LoopKind == LoopKind.BackAndForth ? 2 * Duration : Duration;

    bool IsWaitingAt(double time) => DrawsEye && PlayOnFrom(time, 1) <= time;

    internal void MoveTo(double time, bool withCallbacks)
    {
        if (Target is EngineObject { IsDestroyed: true }) End();
        if (IsOver) return;

        var length = Length;
        m_time = time = time + Tolerance >= length ? length : Math.Max(time, 0);
        if (time < Delay && !m_isUnderWay) return;

        var move = ++MoveCount;
        m_isUnderWay = time >= Delay;
        if (!m_hasStarted)
        {
            m_hasStarted = true;
            if (withCallbacks) Run(Started);
            if (IsOver) return;
            Begin();
        }

        var (round, share) = Place(time - Delay);
        Move(round, share, withCallbacks);
        if (withCallbacks && IsStill(move)) Run(Updated);
        if (!IsStill(move)) return;

        if (time < length) IsComplete = false;
        else if (!IsComplete) ReachEnd(withCallbacks);
    }

    /// <summary>Back to before the start, without a callback.</summary>
    internal void Reset()
    {
        if (IsOver) return;
        MoveCount++;
        m_time = 0;
        IsComplete = false;
        if (m_hasStarted) MoveBeforeStart();
        m_isUnderWay = false;
    }

    internal void End()
    {
        if (IsOver) return;
        IsOver = true;
        EndSteps();
        Run(Killed);
        ResumeWaiting();
        // Whoever still keeps it, say to ask whether it is over, must not keep a whole screen with it.
        Started = Updated = Completed = Killed = null;
        Sequence = null;
    }

    internal void AddWaiting(Action continuation) => m_waiting += continuation;

    internal static void Run(Action? callback)
    {
        try
        {
            callback?.Invoke();
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    /// <summary>False once a callback has ended the tween or moved it elsewhere.</summary>
    private protected bool IsStill(int move) => !IsOver && move == MoveCount;

    void ReachEnd(bool withCallbacks)
    {
        var move = MoveCount;
        IsComplete = true;
        if (withCallbacks) Run(Completed);
        if (!IsStill(move)) return;
        if (CanReplay) ResumeWaiting();
        else End();
    }

    void ResumeWaiting()
    {
        var waiting = m_waiting;
        m_waiting = null;
        waiting?.Invoke();
    }

    (int Round, double Share) Place(double played)
    {
        var rounds = Duration > 0 ? Math.Max(played, 0) / Duration : Math.Max(Loops, 1);
        var round = (int)Math.Min(rounds, IsEndless ? int.MaxValue : Math.Max(Loops, 1) - 1);
        var share = Math.Min(rounds - round, 1);
        return (round, IsBackwards(round) ? 1 - share : share);
    }
}
