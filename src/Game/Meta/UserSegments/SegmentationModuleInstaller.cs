/*
 * Binds the settings, the module, its three segments, the provider and the debug page of player
 * segmentation. UserSegmentationModule takes the segments as one array of IUserSegment, so a new
 * segment needs its binding here.
 */
using Zarnock.Engine.Composition;
using Zarnock.Game.App;
using Zarnock.Game.DebugTools;

namespace Zarnock.Game.Meta;

public sealed class SegmentationModuleInstaller : Installer
{
    public override void InstallBindings()
    {
        Container.BindSettings<UserSegmentationConfig>();
        Container.BindInterfaces<UserSegmentationModule>();
        Container.BindInterfaces<LevelActivitySegment>();
        Container.BindInterfaces<PurchaseActivitySegment>();
        Container.BindInterfaces<BoosterUsingSegment>();
        Container.Bind<UserSegmentationProvider>();
        Container.BindDebugPage<SegmentationModuleDebugController>();
    }
}
