using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Container = Zarnock.Engine.Composition.Container;

namespace Zarnock.Game.Flow;

/// <summary>Binds the offers that follow a defeat one after another, where that is switched on.</summary>
public sealed class ReviveInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<ReviveRemoteConfig>();
        Container.Bind<ReviveLocalConfig>();
        Container.Bind<ReviveAnalytics>();
        Container.Bind<IReviveController, MultistageReviveController>();
        Container.Bind<RevivePanelAsset>().From(static container => new RevivePanelAsset(RevivePopupType.Timer, typeof(LosePopupWithTimer),
            container.Create<ReviveWithTimerCondition>()));
        Container.Bind<RevivePanelAsset>().From(new RevivePanelAsset(RevivePopupType.Revive, typeof(MainRevivePopup)));
        Container.Bind<RevivePanelAsset>().From(new RevivePanelAsset(RevivePopupType.Restart, typeof(RestartPopup)));
        Container.BindDebugPage<ReviveDebugController>();
    }
}
