using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Decides where the saves are and opens them.</summary>
sealed class SaveSystemWaiter(Container container, ISaveService saveService) : AbstractWaiter
{
    public override int Order => -102;
    public override bool IsEssential => true;

    public override async Task<bool> Execute(CancellationToken token)
    {
        Log.Info("Save migration started");
        // The storages read their files when they are made: here, where that can be tried again, and after the version's copy was put aside.
        var storage = await container.Resolve<StorageMigration>().Run(token);
        Log.Info("Save migration finished");
        saveService.Initialize(storage);
        return true;
    }
}
