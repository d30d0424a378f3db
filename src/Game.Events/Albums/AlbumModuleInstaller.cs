using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Rewards;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Albums;

/// <summary>The album: cards that come in packs from all over the game, for a season.</summary>
public sealed class AlbumModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AlbumConfig>();
        Container.Bind<AlbumRemoteDataProvider>();
        Container.Bind<AlbumLocalDataProvider>();
        Container.BindAll<AlbumKeepsakes>();
        Container.BindInterfaces<AlbumEventLifeTimeController>();
        Container.Bind<AlbumAnalytics>();
        Container.BindInterfaces<AlbumAnnouncements>();

        Container.Bind<AlbumPackDropProvider>();
        Container.BindReward<AlbumPackRewardApplyBehaviour>(RewardType.AlbumPack);
        Container.Bind<RewardLook>().From(RewardLook.Of<AlbumRewardItemWidget>(RewardType.AlbumPack, "album.pack"));
        Container.BindInterfaces<GameModesRewardsProvider>();
        Container.BindInterfaces<AlbumLevelPacks>();
        Container.BindInterfaces<AlbumPackPreviewActivationElement>();

        Container.Bind<AlbumEventRewardUxFlowController>();
        Container.Bind<AlbumEventPanelUxFlowController>();
        Container.BindPart(ScreenPlace.MenuFooter, AlbumMenuButtonWidget.Create);
        Container.BindDebugPage<AlbumEventDebugInitializer>();

        Container.Bind<EventCategoryDefinition>().From(new EventCategoryDefinition(EEventCategory.Album)
        {
            Schedule = static container => container.Create<AlbumEventScheduleDataProvider>(),
            Start = static container => container.Create<AlbumEventStartBehaviour>(),
            Finish = static container => container.Create<AlbumEventFinishBehaviour>(),
        });
    }
}
