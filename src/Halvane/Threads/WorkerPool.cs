namespace Halvane;

/// <summary>Spreads the items of a loop over the processor's cores.</summary>
public static class WorkerPool
{
    public static readonly int ThreadCount = Math.Max(1, Environment.ProcessorCount - 1);
    static readonly WorkerTeam team = new(ThreadCount);

    public static bool IsParallelSupported => Environment.ProcessorCount > 1;

    /// <summary>Starts the threads ahead of the first loop.</summary>
    public static void EnsureInitialized() => team.EnsureInitialized();

    /// <inheritdoc cref="WorkerTeam.Execute"/>
    public static void Execute(int count, Action<int> action)
    {
        if (IsParallelSupported) team.Execute(count, action);
        else WorkerTeam.ExecuteInline(count, action);
    }
}
