/*
 * Binds the localization settings, the LocalizationModuleProvider that reads them and the
 * LocalizationLoader that works through that provider, along with the checker, the language
 * confirmation and a debug panel.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Services;

public sealed class LocalizationModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<LocalizationModuleConfig>();
        Container.Bind<LocalizationModuleProvider>();
        Container.BindAll<LocalizationChecker>();
        Container.BindAll<LocalizationLoader>();
        Container.Bind<ChangeLanguageConfirmController>();
        Container.BindDebugPanel<LocalizationComparer>();
    }
}
