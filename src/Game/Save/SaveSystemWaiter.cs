/*
 * Runs the storage migration to its end and only then opens the save service on the storage it
 * returned; if the migration throws, the service is not initialized here.
 */
using Zarnock.Engine;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

/// <summary>Decides where the saves are and opens them.</summary>
sealed class SaveSystemWaiter(StorageMigration migration, ISaveService saveService) : AbstractWaiter
{
    public override int Order => -102;
    public override bool IsEssential => true;

    public override async Task<bool> Execute(CancellationToken token)
    {
        Log.Info("Save migration started");
        var storage = await migration.Run(token);
        Log.Info("Save migration finished");
        saveService.Initialize(storage);
        return true;
    }
}
