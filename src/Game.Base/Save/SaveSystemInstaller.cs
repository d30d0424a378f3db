/*
 * Binds the save system's services, commands and waiters in the container, with the migration
 * switch and the auto-save interval taken from SaveSystemConfig.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Save;

public sealed class SaveSystemInstaller : ComponentInstaller
{
    public override void InstallBindings()
    {
        var config = GameSettings.Get<SaveSystemConfig>();
        Container.Bind<LoadDataCommand.Factory>();
        Container.Bind<SaveDataCommand.Factory>();
        Container.BindInterfaces<SaveService>();
        Container.Bind<IWaiter, BackupWaiter>();
        Container.BindInterfaces<SaveSystemWaiter>();
        Container.Bind<StorageMigration>().WithArguments(config.EnableStorageMigrations);
        // Both storages share one interface because StorageMigration takes them as a list and
        // chooses by Version, which must differ between them.
        Container.Bind<IStorage, PrefsStorage>();
        Container.Bind<IStorage, SaveFileStorage>();
        Container.Signals.Declare<SaveFailedSignal>(SignalRule.Optional);
        Container.Bind<ApplicationStateObserver>().FromNewNode().WithArguments(config.AutoSaveInterval).Eager();
    }
}
