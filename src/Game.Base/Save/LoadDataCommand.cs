using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Fills a record with what is stored, or leaves it its defaults on a first start.</summary>
public sealed class LoadDataCommand(ISaveService saveService, IPersistence data) : AbstractCommand
{
    protected override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        if (!saveService.IsInitialized.CurrentValue)
            throw new InvalidOperationException($"Error while loading {data}. SaveService is not initialized");
        var result = await saveService.ReadPersistenceAsync(data, token);
        if (result == PersistenceReadResult.Created) data.OnCreated();
        return data.Loaded.Value = result != PersistenceReadResult.Failed;
    }

    public sealed class Factory : Factory<IPersistence, LoadDataCommand>;
}
