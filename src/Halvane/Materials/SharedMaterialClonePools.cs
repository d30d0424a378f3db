namespace Halvane;

/// <summary>Every pool of material clones, for their upkeep once a frame.</summary>
static class SharedMaterialClonePools
{
    static readonly List<ISharedMaterialClonePool> pools = [];

    static SharedMaterialClonePools() => CoreLoop.Maintaining.Add(static () => MaintenanceTick(CoreLoop.Frame));

    public static void Register(ISharedMaterialClonePool pool)
    {
        if (!pools.Contains(pool)) pools.Add(pool);
    }

    public static void MaintenanceTick(int frame)
    {
        foreach (var pool in pools) pool.MaintenanceTick(frame);
    }
}
