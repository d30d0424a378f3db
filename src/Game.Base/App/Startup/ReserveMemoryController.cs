using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>Lets the heap grow once at the start, and not in small steps while the first screens come.</summary>
static class ReserveMemoryController
{
    public static void Initialize() => ReserveMemory(10 << 20);

    /// <summary>The pages are not touched: they take no memory until something is put there.</summary>
    public static void ReserveMemory(int bytes)
    {
        GC.KeepAlive(GC.AllocateUninitializedArray<byte>(bytes));
        Log.Info($"[ReserveMemory] Reserved {bytes} bytes of GC heap.");
    }
}
