/*
 * Registers the settings, services, reward behaviour and debug page of skip-its in the container.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;
using Zarnock.Game.Rewards;

namespace Zarnock.Game.Features.Offers;

public sealed class SkipItModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<SkipItConfig>();
        Container.BindAll<SkipItModuleProvider>();
        // Bound by its interfaces, so others ask for ISkipItsCounter or IFirstSkipItsReviveStatus
        // and stay clear of the class that writes the saved data.
        Container.BindInterfaces<SkipItsDataMediator>();
        Container.BindAll<SkipItUseActivitySegment>();
        Container.BindAll<SkipItsCustomAttributesProvider>();
        Container.BindInterfaces<SkipItsRollBackAutoPresenter>();
        Container.BindReward<SkipItRewardApplyBehaviour>(RewardType.SkipIt);
        Container.BindDebugPage<SkipItModuleDebugInitializer>();
    }
}
