using System.Reflection;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Loop;

namespace Halvane.Tests;

/// <summary>A game without a window whose uploads start afresh, with a plug-in that can be made to lie.</summary>
sealed class UploadHost : IDisposable
{
    readonly GameHost m_host = new();
    readonly Gpu? m_gpu;

    /// <param name="draws">Whether a real driver draws; else texels are only kept.</param>
    /// <param name="tables">Whether the framework's own tables, which live as long as the process, upload what they hold.</param>
    public UploadHost(bool draws = false, bool tables = true)
    {
        m_host.Start(HalvaneStart.Hooks.Where(hook => tables || hook.Stage != StartStage.BeforeFirstScene));
        if (draws) m_gpu = Gpu.OpenOffscreen(64, 64);
        else Gpu.Current = new RecordingGpu();
        var plugin = DispatchProxy.Create<IHalvaneGpu, LyingGpu>();
        GpuUpload.Connect(plugin);
        Plugin = (LyingGpu)(object)plugin;
    }

    public LyingGpu Plugin { get; }

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
        {
            m_host.Step();
            // How far the driver has come by the next frame must not depend on the machine.
            using var fence = m_gpu?.CreateFence();
            fence?.Wait();
        }
    }

    public void RunLowMemory() => m_host.LowMemory.Run();

    public void Dispose()
    {
        GpuUpload.Connect(new HalvaneGpu());
        m_host.Dispose();
        m_gpu?.Dispose();
    }
}
