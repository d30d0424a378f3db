/*
 * Registers the guided start with the container, from its settings to its controller and module,
 * and adds a debug page that can skip it. Controller and module are bound by their interfaces, so
 * consumers ask for those and not for the classes.
 */
using System.ComponentModel;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Features.Tutorials;

public sealed class GameplayTutorialInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<GameplayTutorialConfig>();
        Container.Bind<GameplayTutorialProvider>();
        Container.Bind<GameplayTutorialAnalytics>();
        Container.Bind<GameplayTutorialFactory>();
        Container.BindInterfaces<GameplayTutorialController>();
        Container.BindInterfaces<GameTutorialModule>();
        Container.BindDebugPage<GameplayTutorialDebugGameController>();
    }
}

public sealed class GameplayTutorialDebugGameController(Container container) : BaseModuleDebugController<GameplayTutorialDebugGame>(container)
{
    public override string DebugName => "Gameplay Tutorial";
}

public sealed class GameplayTutorialDebugGame : BaseModuleDebug
{
    /// <summary>
    /// The call goes on to the controller, which moves the campaign only if a tutorial level is
    /// running.
    /// </summary>
    [Inject] readonly IGameTutorialDebugModule m_module = null!;

    [Category("New Gameplay Tutorial")]
    public void SkipTutorial() => m_module.SkipTutorial();
}
