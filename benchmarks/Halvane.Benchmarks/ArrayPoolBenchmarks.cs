/*
 * Rents and returns arrays of 100 integers through the project's own ArrayPool and through .NET's
 * shared one, on a WorkerTeam, with 1 and with 8 as the count given to Execute.
 */
namespace Halvane.Benchmarks;

/// <summary>Renting an array and giving it back, against the library's shared pool.</summary>
public class ArrayPoolBenchmarks
{
    const int Rounds = 10_000;
    const int Length = 100;

    [Params(1, 8)]
    public int Threads;

    WorkerTeam m_team = null!;
    Action<int> m_ours = null!, m_library = null!;

    [GlobalSetup]
    public void Start()
    {
        m_team = new WorkerTeam(7);
        m_ours = _ =>
        {
            for (var i = 0; i < Rounds; i++) ArrayPool<int>.Return(ArrayPool<int>.Rent(Length));
        };
        m_library = _ =>
        {
            var pool = System.Buffers.ArrayPool<int>.Shared;
            for (var i = 0; i < Rounds; i++) pool.Return(pool.Rent(Length));
        };
    }

    [GlobalCleanup]
    public void End() => m_team.Dispose();

    /// <summary>
    /// The time is divided by the rounds of one loop, whatever Threads is, so results compare
    /// within a thread count.
    /// </summary>
    [Benchmark(Baseline = true, OperationsPerInvoke = Rounds)]
    public void Library() => m_team.Execute(Threads, m_library);

    [Benchmark(OperationsPerInvoke = Rounds)]
    public void Ours() => m_team.Execute(Threads, m_ours);
}
