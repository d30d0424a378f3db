/*
 * Builds tweens and sequences, lets each note its start, completion and end, and compares the
 * notes with a timeline written as text. The cases stand in one dictionary by name, and both
 * theories look them up there. One theory plays a case in small frames and checks times and order;
 * the other plays it in a single long frame and checks the order alone, leaving out the disturbed
 * cases.
 */
using Zarnock.Engine.Loop;
using Zarnock.Engine.Motion;

namespace Zarnock.Engine.Tests.Motion;

/// <summary>What happens when, and in which order: each timeline is written as the time and the names of what happened at it.</summary>
public sealed class TimelineTests
{
    /// <summary>Notes the start "a", the completion "a." and the end "a!" of each named tween.</summary>
    sealed class Script(GameHost host)
    {
        /// <summary>
        /// Filled in the order of the calls; both theories rely on that order.
        /// </summary>
        public readonly List<(double Time, string Event)> Events = [];

        public void Note(string name) => Events.Add((host.Time.Now, name));

        /// <summary>
        /// The setter does nothing, as only the times of the callbacks matter here.
        /// </summary>
        public Tween Tween(string name, float duration = 1) => Named(Engine.Motion.Tween.FromTo(0f, 1f, duration, _ => { }), name);

        /// <summary>
        /// Generic so that a Sequence stays a Sequence and can take more steps. The id is what
        /// Tweens.Kill and Tweens.Complete find it by.
        /// </summary>
        public T Named<T>(T tween, string name) where T : Tween =>
            tween.SetId(name).OnStart(() => Note(name)).OnComplete(() => Note(name + ".")).OnKill(() => Note(name + "!"));
    }

    /// <summary>What another tween does in between can't keep its place within a single long frame.</summary>
    sealed record Timeline(Action<Script> Build, string Expected, bool IsDisturbed = false);

    /// <summary>
    /// Each text reads "time: names", with " | " between times. In the case of the joined steps, a
    /// and b start at 0 and b ends at 2, so the appended call and c come at 2; the pause runs from
    /// 3 and d joins it there; e is inserted at 0.5, and f joins e, not d. In a loop a start is
    /// noted once and a completion each round, but the end waits for the whole sequence.
    /// </summary>
    static readonly Dictionary<string, Timeline> s_timelines = new()
    {
        ["A joined step starts with the step added last, whatever that was"] = new(s => new Sequence()
            .Append(s.Tween("a")).Join(s.Tween("b", 2)).Append(() => s.Note("call")).Join(s.Tween("c"))
            .AppendPause(1).Join(s.Tween("d")).Insert(0.5f, s.Tween("e")).Join(s.Tween("f")),
            "0: a b | 0.5: e f | 1: a. a! | 1.5: e. e! f. f! | 2: b. b! call c | 3: c. c! d | 4: d. d!"),

        ["A step's own delay counts inside the sequence"] = new(s => new Sequence()
            .Append(s.Tween("a").SetDelay(0.5f)).Join(s.Tween("b")).Join(s.Tween("d").SetDelay(0.75f)).Append(s.Tween("c")).PrependPause(0.25f),
            "0.25: b | 0.75: a | 1: d | 1.25: b. b! | 1.75: a. a! | 2: d. d! c | 3: c. c!"),

        ["Killing one step lets the others go on"] = new(s => s.Named(new Sequence(), "all")
            .Append(s.Tween("a", 2)).Join(s.Tween("b")).Append(() => s.Note("call")).Insert(0.5f, () => Tweens.Kill("a")),
            "0: all a b | 0.5: a! | 1: b. b! | 2: call all. all!"),

        ["Killing a sequence kills its steps first and completes nothing"] = new(s =>
        {
            // At 0.5 a is half way to its own end and b has never started. Both still get their
            // end, before that of the sequence, and no completion is noted.
            s.Named(new Sequence(), "all").Append(s.Tween("a", 2)).Append(s.Tween("b"));
            Tween.After(0.5f, () => Tweens.Kill("all"));
        }, "0: all a | 0.5: a! b! all!", IsDisturbed: true),

        ["Completing does at once what was still to come, in its order"] = new(s =>
        {
            // What is left is made up for in order: a completes, the call is made, b starts and
            // completes at once, then the sequence does.
            s.Named(new Sequence(), "all").Append(s.Tween("a", 2)).Append(() => s.Note("call")).Append(s.Tween("b"));
            Tween.After(0.5f, () => Tweens.Complete("all"));
        }, "0: all a | 0.5: a. a! call b b. b! all. all!", IsDisturbed: true),

        ["Completing without callbacks still cleans up"] = new(s =>
        {
            // Without callbacks neither the call nor a start or completion is noted, but the ends
            // are, so OnKill can be relied on for cleaning up.
            s.Named(new Sequence(), "all").Append(s.Tween("a", 2)).Append(() => s.Note("call")).Append(s.Tween("b"));
            Tween.After(0.5f, () => Tweens.Complete("all", withCallbacks: false));
        }, "0: all a | 0.5: a! b! all!", IsDisturbed: true),

        ["Steps of a looping sequence are over when it is"] = new(s => s.Named(new Sequence(), "all")
            .Append(s.Tween("a", 0.5f)).Append(() => s.Note("call")).AppendPause(0.5f).SetLoops(2),
            "0: all a | 0.5: a. call | 1.5: a. call | 2: all. a! all!"),

        ["A sequence that goes back and forth passes its callbacks each way"] = new(s => new Sequence()
            .Append(() => s.Note("first")).AppendPause(0.5f).Append(() => s.Note("middle")).AppendPause(0.5f).Append(() => s.Note("last"))
            .SetLoops(3, LoopKind.BackAndForth),
            "0: first | 0.5: middle | 1: last | 1.5: middle | 2: first | 2.5: middle | 3: last"),

        ["A nested sequence ends by itself and holds up what follows"] = new(s => new Sequence()
            .Append(s.Named(new Sequence(), "in").Append(s.Tween("a", 0.5f)).AppendPause(0.25f).SetLoops(2)).Append(() => s.Note("call")),
            "0: in a | 0.5: a. | 1.25: a. | 1.5: in. a! in! call"),

        ["What is nested keeps its place among the other steps"] = new(s => new Sequence()
            .Append(s.Tween("a"))
            .Join(new Sequence().AppendPause(0.25f).Append(new Sequence().AppendPause(0.25f).Append(() => s.Note("in")).SetLoops(4)))
            .Join(s.Tween("b", 0.625f)),
            "0: a b | 0.5: in | 0.625: b. b! | 0.75: in | 1: a. a! in | 1.25: in"),

        ["A sequence started anew when it completes plays again"] = new(s =>
        {
            // Counts completions, which come at 1, 2 and 3. The first two restart the sequence,
            // and its call follows one frame of 0.125 s later, at 1.125 and 2.125; the third
            // leaves it over.
            var rounds = 0;
            // Kept in a variable because the callback has to restart this very sequence.
            var sequence = new Sequence().Append(() => s.Note("call")).AppendPause(1);
            sequence.OnComplete(() =>
            {
                if (++rounds < 3) sequence.Restart();
            });
        }, "0: call | 1.125: call | 2.125: call", IsDisturbed: true),
    };

    /// <summary>
    /// The theories get names, not delegates: a name can be shown in the test list and is enough to
    /// find the case.
    /// </summary>
    public static TheoryData<string> Timelines => [.. s_timelines.Keys];
    public static TheoryData<string> Undisturbed => [.. s_timelines.Where(t => !t.Value.IsDisturbed).Select(t => t.Key)];

    [Theory, MemberData(nameof(Timelines))]
    public void Everything_happens_at_its_time(string name)
    {
        var (build, expected, _) = s_timelines[name];
        using var host = new GameHost();
        var script = new Script(host);
        // Moves the host's time on first, so a case doesn't depend on starting at zero; start is
        // taken off again below.
        host.Step();
        var start = host.Time.Now;
        build(script);
        // A frame without length, so that what begins at 0 is noted at 0 and not with the first
        // 0.125 s.
        host.Step(0);
        // 40 frames make 5 s, longer than the longest timeline of 4 s. The event times are
        // multiples of 0.125, which a double holds exactly.
        for (var i = 0; i < 40; i++) host.Step(0.125);

        // GroupBy keeps both the groups and the names within them in the order of the calls, so a
        // wrong order inside a frame fails too.
        var lines = script.Events.GroupBy(e => Math.Round(e.Time - start, 3), e => e.Event)
            .Select(frame => FormattableString.Invariant($"{frame.Key}: {string.Join(' ', frame)}"));
        Assert.Equal(expected, string.Join(" | ", lines));
    }

    [Theory, MemberData(nameof(Undisturbed))]
    public void One_long_frame_keeps_the_order(string name)
    {
        var (build, expected, _) = s_timelines[name];
        using var host = new GameHost();
        var script = new Script(host);
        build(script);
        host.Step(0);
        // Longer than any of the timelines, so everything left happens within this one frame.
        host.Step(10);

        // Takes the bars and the times such as "0.5:" out of the text, leaving the names in order;
        // "a." and "a!" stay.
        var events = expected.Split(' ', StringSplitOptions.RemoveEmptyEntries).Where(word => word != "|" && !word.EndsWith(':'));
        Assert.Equal(events, script.Events.Select(e => e.Event));
    }
}
