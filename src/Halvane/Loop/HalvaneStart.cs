using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>What the framework does when the game starts, in this order: give it to <see cref="GameHost.Start"/>.</summary>
public static class HalvaneStart
{
    public static IReadOnlyList<StartHook> Hooks { get; } =
    [
        new(StartStage.Earliest, CoreLoop.Install),
        new(StartStage.Earliest, ArrayPoolMaintenance.Reset),
        new(StartStage.Earliest, GpuUpload.ResetRuntime),
        new(StartStage.Earliest, Cursors.ResetState),
        new(StartStage.Earliest, TouchOverlayRegistry.ResetStatics),
        new(StartStage.CodeLoaded, MainThread.Capture),
#if HALVANE_DEBUG
        new(StartStage.CodeLoaded, Cat.StartFile),
#endif
        new(StartStage.CodeLoaded, HalvaneSettings.Load),
        new(StartStage.CodeLoaded, GpuAtlasShared.ListenForLowMemory),
        new(StartStage.BeforeFirstScene, CoreLoop.BindRendering),
        new(StartStage.BeforeFirstScene, ArrayPoolMaintenance.Connect),
        new(StartStage.BeforeFirstScene, HalvaneInputModuleInstallation.Initialize),
    ];
}
