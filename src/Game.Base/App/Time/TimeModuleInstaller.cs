/*
 * Binds the time services: the settings, ClockWatch with order −1, and the loop module and the
 * clock, both marked eager.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

sealed class TimeModuleInstaller : ComponentInstaller
{
    public override void InstallBindings()
    {
        Container.BindSettings<TimeCoreConfig>();
        Container.BindInterfaces<ClockWatch>();
        Container.SetOrder<ClockWatch>(-1);
        Container.BindInterfaces<TimeLoopModule>().Eager();
        Container.BindAll<TimeController>().Eager();
    }
}
