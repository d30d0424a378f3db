using R3;
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.Flow;
using Zarnock.Game.Screens;

namespace Zarnock.Game.Events.Leagues;

/// <summary>The player has opened the list of achievements.</summary>
public sealed record AchievementsHasViewedSignal;

public sealed class AchievementsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<AchievementsRemoteConfig>();
        Container.Bind<AchievementsResourcesConfig>();
        Container.Bind<AchievementsProvider>();
        Container.BindInterfaces<GameAchievementsModule>();
        Container.BindPart(ScreenPlace.Statistics, AchievementsPopup.Create);
        Container.BindPart(ScreenPlace.StatisticsButton, NewAchievementsBadge.Create);
        Container.Signals.Declare<AchievementProgressNeedUpdateSignal>(SignalRule.Optional);
        Container.Signals.Declare<AchievementsHasViewedSignal>(SignalRule.Optional);

        Container.Bind<AbstractFinisherConfig>().From(static container => new DefaultFinisherConfig(container,
        [
            new([.. container.Resolve<AchievementsResourcesConfig>().AchievementResourceParameters.Select(
                achievement => new FinisherAchievementItemConfig(achievement.AchievementType) { Id = achievement.Id, Icon = "trophy" })]),
        ])
        {
            Priority = 2,
        });
    }
}
