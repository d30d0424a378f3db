using Zarnock.Engine.Scenes;

namespace Zarnock.Engine.Motion;

/// <summary>
/// Tweens, callbacks and pauses on one timeline. What happens does so in the timeline's order, however long a frame takes.
/// Once a sequence plays it can't be changed.
/// </summary>
public sealed class Sequence : Tween
{
    readonly record struct Step(double Start, Tween? Tween, Action? Callback)
    {
        public double End => Start + (Tween?.Length ?? 0);
    }

    /// <summary>By start; steps of one start in the order in which they were added.</summary>
    readonly List<Step> m_steps = [];
    double m_lastStart;

    /// <summary>Steps before this one have begun.</summary>
    int m_next;
    int m_round;
    double m_position;
    bool m_isGoingBack;

    public Sequence(object? id = null) : base(target: null, duration: 0)
    {
        Id = id;
        Ease = TweenEase.Linear;
    }

    /// <summary>Adds a step after everything so far.</summary>
    public Sequence Append(Tween tween) => Add(Duration, tween);
    public Sequence Append(Action callback) => Add(Duration, null, callback);

    /// <summary>Adds a step that starts together with the one added last, be that a tween, a callback or a pause.</summary>
    public Sequence Join(Tween tween) => Add(m_lastStart, tween);
    public Sequence Join(Action callback) => Add(m_lastStart, null, callback);

    public Sequence Insert(float at, Tween tween) => Add(Math.Max(at, 0), tween);
    public Sequence Insert(float at, Action callback) => Add(Math.Max(at, 0), null, callback);

    public Sequence AppendPause(float seconds)
    {
        CheckUnplayed();
        m_lastStart = Duration;
        Duration += Math.Max(seconds, 0);
        return this;
    }

    /// <summary>Lets everything so far start later.</summary>
    public Sequence PrependPause(float seconds)
    {
        CheckUnplayed();
        seconds = Math.Max(seconds, 0);
        for (var i = 0; i < m_steps.Count; i++) m_steps[i] = m_steps[i] with { Start = m_steps[i].Start + seconds };
        m_lastStart = 0;
        Duration += seconds;
        return this;
    }

    /// <summary>Tells the components that the steps move that a clip has changed them.</summary>
    internal void TellTargets()
    {
        for (var i = 0; i < m_next; i++)
            if (m_steps[i].Tween?.Target is Component target) Lifecycle.Call(target, Component.Calls.AnimationApplied);
    }

    Sequence Add(double start, Tween? tween, Action? callback = null)
    {
        CheckUnplayed();
        if (tween is not null)
        {
            if (tween.Sequence is not null || tween.HasStarted || tween.IsOver)
                throw new InvalidOperationException("Only a tween that has not played yet, and is in no other sequence, can become a step.");
            if (tween.IsEndless) throw new InvalidOperationException("An endless tween can't be a step: nothing could follow it.");
            for (var around = this; around is not null; around = around.Sequence)
                if (around == tween) throw new InvalidOperationException("A sequence can't be a step of itself.");
            tween.Sequence = this;
        }
        var step = new Step(start, tween, callback);
        var place = m_steps.Count;
        while (place > 0 && m_steps[place - 1].Start > start) place--;
        m_steps.Insert(place, step);
        m_lastStart = start;
        Duration = Math.Max(Duration, step.End);
        return this;
    }

    void CheckUnplayed()
    {
        if (HasStarted || IsOver) throw new InvalidOperationException("A sequence can't change once it plays.");
        if (Sequence is not null) throw new InvalidOperationException("A sequence can't change once it is a step of another.");
    }

    /// <summary>Nothing moves in a pause.</summary>
    private protected override double UntilMoveUnderWay
    {
        get
        {
            if (!IsLinear || LoopKind == LoopKind.BackAndForth || m_isGoingBack) return 0;
            var next = (m_next < m_steps.Count ? m_steps[m_next].Start : Duration) - m_position;
            for (var i = 0; i < m_next; i++)
                if (m_steps[i].Tween is { } tween) next = Math.Min(next, tween.UntilMove);
            return next;
        }
    }

    private protected override void Begin() { }

    private protected override void Move(int round, double share, bool withCallbacks)
    {
        var move = MoveCount;
        while (m_round < round)
        {
            Play(IsBackwards(m_round) ? 0 : 1, withCallbacks);
            if (!IsStill(move)) return;
            m_round++;
            if (LoopKind != LoopKind.BackAndForth) ResetSteps();
        }
        // Only the timeline of another sequence runs backwards through rounds.
        while (m_round > round)
        {
            Play(IsBackwards(m_round) ? 1 : 0, withCallbacks);
            if (!IsStill(move)) return;
            m_round--;
            if (LoopKind != LoopKind.BackAndForth) Play(1, withCallbacks: false);
        }
        Play(share, withCallbacks);
    }

    private protected override void MoveBeforeStart()
    {
        ResetSteps();
        m_round = 0;
    }

    private protected override void EndSteps()
    {
        foreach (var step in m_steps) step.Tween?.End();
    }

    void ResetSteps()
    {
        for (var i = m_next - 1; i >= 0; i--) m_steps[i].Tween?.Reset();
        (m_next, m_position, m_isGoingBack) = (0, 0, false);
    }

    void Play(double share, bool withCallbacks)
    {
        var to = (IsLinear ? share : Math.Clamp(Eased(share), 0, 1)) * Duration;
        if (to != m_position && to < m_position != m_isGoingBack) TurnRound();
        if (m_isGoingBack) PlayBack(to, withCallbacks);
        else PlayOn(to, withCallbacks);
    }

    /// <summary>Callbacks right at the turning point have been called, and are not again.</summary>
    void TurnRound()
    {
        m_isGoingBack = !m_isGoingBack;
        if (m_isGoingBack)
            while (m_next > 0 && m_steps[m_next - 1] is { Tween: null } step && step.Start >= m_position - Tolerance) m_next--;
        else
            while (m_next < m_steps.Count && m_steps[m_next] is { Tween: null } step && step.Start <= m_position + Tolerance) m_next++;
    }

    void PlayOn(double to, bool withCallbacks)
    {
        var move = MoveCount;
        do
        {
            m_position = NextEvent(to);
            // A step that ends here has ended before the next one begins, and reads where things are.
            for (var i = 0; i < m_next; i++)
            {
                if (m_steps[i].Tween is not { IsOver: false, IsComplete: false } tween) continue;
                tween.MoveTo(m_position - m_steps[i].Start, withCallbacks);
                if (!IsStill(move)) return;
            }
            while (m_next < m_steps.Count && m_steps[m_next].Start <= m_position + Tolerance)
            {
                var step = m_steps[m_next++];
                if (step.Tween is not null) step.Tween.MoveTo(m_position - step.Start, withCallbacks);
                else if (withCallbacks) Run(step.Callback);
                if (!IsStill(move)) return;
            }
        }
        while (m_position < to);
    }

    /// <summary>The time on its own clock at which next something happens inside. On the way back, and with an easing, it can't be told.</summary>
    double NextInside => IsLinear && !m_isGoingBack ? Delay + m_round * Duration + NextEvent(Duration) : double.PositiveInfinity;

    /// <summary>The next time at which a step begins, has waited out its delay, comes to one of its own steps or ends, or the end of this frame's way.</summary>
    double NextEvent(double to)
    {
        var next = to;
        if (m_next < m_steps.Count) next = Math.Min(next, m_steps[m_next].Start);
        for (var i = 0; i < m_next; i++)
            if (m_steps[i] is { Tween: { IsOver: false, IsComplete: false } tween, End: var end } step)
                foreach (var time in (ReadOnlySpan<double>)[step.Start + tween.Delay, step.Start + ((tween as Sequence)?.NextInside ?? 0), end])
                    if (time > m_position + Tolerance) next = Math.Min(next, time);
        return Math.Max(next, m_position);
    }

    void PlayBack(double to, bool withCallbacks)
    {
        var move = MoveCount;
        m_position = to;
        for (var i = m_next - 1; i >= 0; i--)
        {
            var step = m_steps[i];
            var isLeft = step.Start >= to - Tolerance;
            if (isLeft) m_next = i;
            if (step.Tween is { } tween)
            {
                if (step.End < to) continue;
                tween.MoveTo(Math.Max(to - step.Start, 0), withCallbacks);
                if (isLeft) tween.Reset();
            }
            else if (isLeft && withCallbacks) Run(step.Callback);
            if (!IsStill(move)) return;
        }
    }
}
