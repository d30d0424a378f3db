/*
 * Binds the controller by its interfaces, and the collector also as itself, since the controller's
 * constructor asks for that type.
 */
using Zarnock.Engine.Composition;

namespace Zarnock.Game.Meta;

public sealed class StatisticsInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindInterfaces<StatisticsController>();
        Container.BindAll<StatisticsDataCollector>();
    }
}
