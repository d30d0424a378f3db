/*
 * Binds the activity module with its triggers and segments, which reach UserActivityModule through
 * the arrays in its constructor.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Meta;

public sealed class UserActivityModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindInterfaces<UserActivityModule>();
        Container.BindAll<ActiveDayChecker>();
        // A trigger left out here is never initialized. A segment type must occur once, since
        // GetActivitySegment throws on two matches.
        Container.BindAll<BoosterUseActivityTrigger>();
        Container.BindAll<BoosterUseActivitySegment>();
        Container.BindAll<ReviveUseActivityTrigger>();
        Container.BindAll<ReviveUseActivitySegment>();
        Container.BindAll<LevelPassedActivityTrigger>();
        Container.BindAll<LevelPassedActivitySegment>();
        Container.BindAll<BoosterClaimActivityTrigger>();
        Container.BindAll<BoosterClaimActivitySegment>();
        Container.BindAll<WinRateActivitySegment>();
        Container.BindAll<LevelFailedActivityTrigger>();
    }
}
