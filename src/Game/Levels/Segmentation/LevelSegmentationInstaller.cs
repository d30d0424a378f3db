/*
 * Registers the config, the recorder of results, the chooser of masks and the source of report
 * parameters, so that the container can supply them.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;

namespace Zarnock.Game.Levels;

public sealed class LevelSegmentationInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<LevelSegmentationConfig>();
        Container.BindAll<LevelSegmentationCoreModule>();
        Container.Bind<LevelSegmentationLevelDataProcessor>();
        Container.BindAll<LevelSegmentationAnalyticsProcessor>();
    }
}
