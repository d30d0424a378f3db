/*
 * Shares one hidden device among callers, one at a time. Open waits for its turn, makes the device
 * on first use and lends it; Return, which the device's Dispose calls, ends the turn.
 */
using Zarnock.Engine.Platform;

namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>Lends the process's one device that draws without a window.</summary>
static class OffscreenGpu
{
    static readonly SemaphoreSlim s_turn = new(1);
    static OpenGLGpu? s_gpu;

    public static Gpu Open(Vector2Int size)
    {
        // A second Open waits even on the thread that already holds the device.
        s_turn.Wait();
        try
        {
            s_gpu ??= Create();
            s_gpu.BeginOffscreen(size);
            return Gpu.Current = s_gpu;
        }
        catch
        {
            s_turn.Release();
            throw;
        }
    }

    public static void Return(OpenGLGpu gpu)
    {
        // The context leaves this thread before the next caller may take it.
        gpu.EndOffscreen();
        if (Gpu.Current == gpu) Gpu.Current = new RecordingGpu();
        s_turn.Release();
    }

    static OpenGLGpu Create()
    {
        Sdl.Start(offscreen: true);
        SdlGraphicsContext.Prepare(withResetNotice: true);
        return new OpenGLGpu(new SdlGraphicsContext(SdlWindow.OpenHidden()));
    }
}
