/*
 * Binds what keeps, forgets and tidies the saves of levels. The clearing processor serves two of
 * the bindings, the pre-load step and the waiter, so its work has to bear being repeated.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Meta;

public sealed class SaveLevelsModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindAll<SaveLevelsController>();
        Container.Bind<LevelRecords>();
        Container.Bind<SaveLevelsClearAfterChangeLocalizationProcessor>();
        Container.Bind<SaveLevelsMigrationClearProcessor>();
        Container.BindAll<SaveLevelsPostLoadInit>();
        Container.Bind<IWaiter, SaveLevelsMigrationWaiter>();
    }
}
