/*
 * Passes the record to the save service if saving is allowed, and throws if the service isn't
 * initialized yet, since there would be no storage to take it.
 */
using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Hands a record to the storage. It reaches the disk with the next write-out.</summary>
public sealed class SaveDataCommand(ISaveService saveService, IPersistence data) : AbstractCommand
{
    protected override Task<bool> ExecuteInternal(CancellationToken token)
    {
        if (!saveService.IsInitialized.CurrentValue)
            throw new InvalidOperationException($"Error while saving {data}. SaveService is not initialized");
        if (saveService.IsSaveAllowed.Value) saveService.WritePersistence(data);
        else Log.Info($"Saving disallowed. Skipping save of {data}");
        // A skipped save also counts as success, so the result doesn't tell whether the record was
        // handed over.
        return Task.FromResult(true);
    }

    public sealed class Factory : Factory<IPersistence, SaveDataCommand>;
}
