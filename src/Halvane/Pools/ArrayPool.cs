namespace Halvane;

/// <summary>
/// Reaches the pools of all element types at once: <see cref="Trim"/> lets go of arrays that stayed idle, <see cref="Clear"/> of all.
/// </summary>
public static class ArrayPool
{
    public const float DefaultIdleRetentionSeconds = 10;

    static readonly Lock registryGate = new();
    static readonly Lock maintenanceGate = new();

    // Replaced as a whole, never changed in place: a sweep walks the array it read while others register.
    static Storage[] stores = [];
    static int idleMilliseconds = (int)(DefaultIdleRetentionSeconds * 1000);

    public static double IdleRetentionSeconds => idleMilliseconds / 1000.0;

    /// <summary>Sets how long an unused array stays pooled, from the next trim on.</summary>
    public static void Configure(double retentionSeconds)
    {
        if (!(retentionSeconds >= 0 && retentionSeconds <= int.MaxValue / 1000.0))
            throw new ArgumentOutOfRangeException(nameof(retentionSeconds));
        idleMilliseconds = (int)(retentionSeconds * 1000.0);
    }

    public static void Trim()
    {
        lock (maintenanceGate) Sweep((uint)Environment.TickCount, (uint)idleMilliseconds, clear: false);
    }

    public static void Clear()
    {
        lock (maintenanceGate) Sweep((uint)Environment.TickCount, 0, clear: true);
    }

    internal static void Register(Storage storage)
    {
        lock (registryGate) Volatile.Write(ref stores, [.. stores, storage]);
    }

    internal static void Sweep(uint now, uint retention, bool clear)
    {
        foreach (var storage in Volatile.Read(ref stores)) storage.Trim(now, retention, clear);
    }

    /// <summary>What the pool of one element type holds, seen without knowing the type.</summary>
    internal abstract class Storage
    {
        internal abstract void Trim(uint now, uint idleMilliseconds, bool clear);
    }
}
