using Zarnock.Engine.Composition;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Scenes;

namespace Zarnock.Game.App;

/// <summary>Binds how modules are loaded and shown, and everything that is kept from one start to the next.</summary>
sealed class MetaCoreInstaller : Installer
{
    static bool s_areTemplatesListed;

    public override void InstallBindings()
    {
        if (!s_areTemplatesListed) ListTemplates();
        foreach (var model in GameTypes.Of<IAutoBindDataModel>()) DataModel.BindData(Container, model);
        Container.Bind<IWaiter, AutoLoadingDataModelsWaiter>();
        Container.Bind<IWaiter, UserModelMigration>();
        Container.Bind<ICompletedLevelsCountProvider, CompletedLevelsCountProvider>();

        Container.Bind<RewardsResourcesManager>();
        Container.Bind<IAppSubLoader, ModulesAppSubLoader>();
        Container.Bind<LoadModuleSceneCommand.Factory>();
        Container.Bind<LoadModuleTemplateCommand.Factory>();
        Container.Bind<LoadModuleByConfigCommand.Factory>();
        Container.Bind<HideModuleOperation.Factory>();
        Container.Bind<ShowModuleOperation.Factory>();
        Container.Bind<HideLoadingOperation.Factory>();
        Container.Signals.Declare<LevelStartedSignal>(SignalRule.Optional);
        Container.Signals.Declare<ShowModuleSignal>(SignalRule.Optional);
        Container.Signals.Declare<HideModuleSignal>(SignalRule.Optional);
        Container.Signals.Declare<CoinsAwaiter>();
    }

    /// <summary>The templates of modules can be loaded by the names of their modules.</summary>
    static void ListTemplates()
    {
        s_areTemplatesListed = true;
        foreach (var type in GameTypes.Of<ITemplate<Module>>())
        {
            var template = (ITemplate)Activator.CreateInstance(type, nonPublic: true)!;
            AssetCatalog.Add(template.ComponentType.Name, template);
        }
    }
}

/// <summary>A level begins. The one of the game's own mechanics, which tells more, has the same name.</summary>
public sealed record LevelStartedSignal;
