/*
 * Checks how commands report success, failure and exceptions, alone and combined in a sequence or
 * in parallel. The steps come from one factory that picks a behaviour by name, and those that
 * succeed at once write their name to m_done, which shows what really ran. The step that waits
 * hangs on m_answer until a test sets it, so a test decides when a parallel run may end.
 */
using Zarnock.Engine.Loop;
using Zarnock.Game.App;

namespace Zarnock.Game.Tests.App;

public sealed class CommandTests : IDisposable
{
    readonly GameHost m_host = new();
    readonly List<string> m_done = [];
    readonly TaskCompletionSource<bool> m_answer = new();

    public CommandTests() => m_host.Start([]);

    public void Dispose() => m_host.Dispose();

    [Fact]
    public async Task A_sequence_goes_on_after_the_step_that_failed()
    {
        var sequence = new SequenceCommand();
        foreach (var name in (string[])["a", "fails", "b", "throws", "c", "cancelled", "d"]) sequence.Add(Step(name));
        var results = new List<bool>();
        sequence.Completed += (_, result) => results.Add(result);
        // Each call resumes behind the step that stopped the last one: a and fails, b and throws,
        // c and cancelled, then d alone. Exceptions and cancellation come out as a false result,
        // so the await does not throw.
        for (var i = 0; i < 4; i++) await sequence.Execute();
        Assert.Equal(["a", "b", "c", "d"], m_done);
        Assert.Equal([false, false, false, true], results);
    }

    [Fact]
    public async Task All_parallel_steps_run_and_must_succeed()
    {
        var parallel = new ParallelCommand();
        parallel.Add(Step("waits"));
        parallel.Add(Step("a"));
        var running = parallel.Execute();
        // Step a has run although the one added before it is still waiting.
        Assert.Equal((1, false), (m_done.Count, running.IsCompleted));
        m_answer.SetResult(true);
        Assert.True(await running);

        parallel.Add(Step("fails"));
        parallel.Add(Step("b"));
        Assert.False(await parallel.Execute());
        Assert.Contains("b", m_done);
    }

    [Fact]
    public void An_error_ends_the_wait_for_parallel_steps()
    {
        var parallel = new ParallelCommand();
        parallel.Add(Step("waits"));
        parallel.Add(Step("throws"));
        // Nothing sets m_answer here, so only the error can end the run; the frame limit turns a
        // hang into a failed test.
        m_host.Run(async () => Assert.False(await parallel.Execute()), frameLimit: 5);
    }

    [Fact]
    public async Task Only_the_first_answer_of_an_action_counts()
    {
        Assert.False(await new ActionCommand(answer =>
        {
            answer(false);
            answer(true);
        }).Execute());
        Assert.False(await new ActionCommand(_ => throw new InvalidOperationException()).Execute());
        // A task command awaited directly passes its exception on, unlike the action command
        // above, which turns it into false.
        await Assert.ThrowsAsync<InvalidOperationException>(() => Step("throws").Execute());
    }

    /// <summary>
    /// A name outside the switch is recorded and succeeds; the named cases leave m_done untouched.
    /// </summary>
    TaskCommand Step(string name) => new(_ =>
    {
        switch (name)
        {
            case "fails": return Task.FromResult(false);
            case "throws": throw new InvalidOperationException(name);
            case "cancelled": throw new OperationCanceledException();
            case "waits": return m_answer.Task;
        }
        m_done.Add(name);
        return Task.FromResult(true);
    });
}
