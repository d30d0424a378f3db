namespace Halvane.Benchmarks;

/// <summary>A loop of 64 items that do next to nothing: what is left is the starting and the ending.</summary>
public class WorkerPoolBenchmarks
{
    const int Items = 64;

    static readonly int[] s_results = new int[Items];
    static readonly Action<int> s_item = static i => s_results[i]++;

    [Benchmark(Baseline = true)]
    public void Library() => Parallel.For(0, Items, s_item);

    [Benchmark]
    public void Ours() => WorkerPool.Execute(Items, s_item);
}
