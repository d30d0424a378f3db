using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Events.Shared;

/// <summary>What contests have in common: their rivals, and points as a reward.</summary>
public sealed class ContestsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<BotsRemoteConfig>();
        Container.BindSettings<TournamentBotsConfig>();
        Container.Bind<BotsProvider>();
        Container.BindDebugPage<BotsDebugInitializer>();
        Container.BindReward<RewardTournamentApplyBehaviour>(RewardType.TournamentCurrency);
    }
}
