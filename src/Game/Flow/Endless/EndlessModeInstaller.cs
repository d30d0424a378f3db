using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Play;

namespace Zarnock.Game.Flow;

public sealed class EndlessModeInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<ChangeLevelOnDefeatRemoteConfig>();
        Container.BindAll<EndlessRemoteLevelsLoader>();
        Container.BindAll<EndlessLevelsCountProvider>();
        Container.BindAll<EndlessLevelPointerController>();
        Container.Bind<EndlessModeProvider>();
        Container.Bind<LevelConfigController>();
    }
}
