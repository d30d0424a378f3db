/*
 * Tests how a WorkerTeam shares the numbered items of a run between its threads and the caller's.
 * The tests count in plain arrays and read them right after Execute, so they rely on it returning
 * only when the run is over. The short ones use the team of their own instance. The long one makes
 * a new team in each round and ends it while four threads may still be in Use, which throws when a
 * count is wrong.
 */
using System.Diagnostics;

namespace Halvane.Tests.Threads;

public sealed class WorkerTeamTests : IDisposable
{
    readonly WorkerTeam m_team = new(4);

    /// <summary>
    /// xUnit makes an instance for each test and disposes of it afterwards, so for the test that
    /// ends the team itself this is one more call, which must do no harm.
    /// </summary>
    public void Dispose() => m_team.Dispose();

    [Fact]
    public void Every_item_runs_once_and_the_first_exception_comes_out()
    {
        var ran = new int[100];
        var error = Assert.Throws<FormatException>(() => m_team.Execute(ran.Length, i =>
        {
            Interlocked.Increment(ref ran[i]);
            if (i is 10 or 50) throw new FormatException();
        }));
        // Items 10 and 50 count themselves before they throw, and neither keeps the other items
        // from running.
        Assert.All(ran, times => Assert.Equal(1, times));
        Assert.Contains(nameof(Every_item_runs_once_and_the_first_exception_comes_out), error.StackTrace);
    }

    [Fact]
    public void The_workers_take_part()
    {
        // Nobody gets on before three threads are here.
        using var together = new Barrier(3);
        // After the timeout SignalAndWait returns false, so a team that ran all three on one
        // thread would fail here and not hang.
        m_team.Execute(3, _ => Assert.True(together.SignalAndWait(TimeSpan.FromSeconds(10))));
    }

    [Fact]
    public void A_run_inside_a_run_stays_on_its_thread_and_in_order()
    {
        m_team.Execute(8, _ =>
        {
            var thread = Environment.CurrentManagedThreadId;
            var order = new List<int>();
            m_team.Execute(5, i =>
            {
                Assert.Equal(thread, Environment.CurrentManagedThreadId);
                order.Add(i);
            });
            Assert.Equal([0, 1, 2, 3, 4], order);
        });
    }

    [Fact]
    public void Cannot_be_ended_by_its_own_work_and_goes_on_alone_once_ended()
    {
        Assert.Throws<InvalidOperationException>(() => m_team.Execute(4, _ => m_team.Dispose()));
        m_team.Dispose();
        var threads = new HashSet<int>();
        // A HashSet takes no concurrent writers, so adding without a lock also relies on the
        // caller's thread being alone.
        m_team.Execute(20, _ => threads.Add(Environment.CurrentManagedThreadId));
        Assert.Equal([Environment.CurrentManagedThreadId], threads);
    }

    [Fact]
    public void A_run_allocates_nothing()
    {
        // Made before the measurement, so that its own allocation isn't counted.
        Action<int> nothing = static _ => { };
        Assert.Equal(0, TakenMemory.By(() => m_team.Execute(64, nothing)));
    }

    [Fact]
    public async Task Loses_and_repeats_no_item_however_many_use_it_while_it_ends()
    {
        var clock = Stopwatch.StartNew();
        while (clock.ElapsedMilliseconds < 1500)
        {
            var team = new WorkerTeam(3);
            var users = Enumerable.Range(0, 4).Select(seed => Task.Factory.StartNew(() => Use(team, seed), TaskCreationOptions.LongRunning)).ToArray();
            var waited = new SpinWait();
            while (waited.Count < clock.ElapsedTicks % 40) waited.SpinOnce();
            var end = Task.Factory.StartNew(team.Dispose, TaskCreationOptions.LongRunning);
            // The time limit turns a deadlock into a failure, and WhenAll passes on what Use
            // throws.
            await Task.WhenAll([.. users, end]).WaitAsync(TimeSpan.FromSeconds(20));
        }
    }

    static void Use(WorkerTeam team, int seed)
    {
        var random = new Random(seed);
        for (var run = 0; run < 200; run++)
        {
            var ran = new int[random.Next(2, 40)];
            // About one run in three has an item that throws; -1 matches no index.
            var thrower = random.Next(3) == 0 ? random.Next(ran.Length) : -1;
            var nested = random.Next(ran.Length);
            var inner = 0;
            try
            {
                team.Execute(ran.Length, i =>
                {
                    Interlocked.Increment(ref ran[i]);
                    // This comes before the throw, so inner gets to 3 even if both fall on the
                    // same item.
                    if (i == nested) team.Execute(3, _ => Interlocked.Increment(ref inner));
                    if (i == thrower) throw new FormatException();
                });
                if (thrower >= 0) throw new InvalidOperationException("An exception was lost.");
            }
            catch (FormatException)
            {
                // On the caller's own thread the first exception ends the run.
                if (!ran.AsSpan(thrower + 1).ContainsAnyExcept(0)) continue;
            }
            if (ran.AsSpan().ContainsAnyExcept(1) || inner != 3) throw new InvalidOperationException("An item was lost or ran twice.");
        }
    }
}
