using Silk.NET.OpenGL;

namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>Something the driver holds for us. It goes with its owner, even one that nobody disposed.</summary>
abstract class GLResource(OpenGLGpu gpu) : IDisposable
{
    public OpenGLGpu Gpu { get; } = gpu;
    public int Epoch { get; } = gpu.Epoch;

    ~GLResource() => Gpu.DeleteLater(this);

    public bool IsAlive => Gpu.Epoch == Epoch;

    public abstract void Delete(GL gl);

    public void Dispose()
    {
        GC.SuppressFinalize(this);
        Gpu.DeleteLater(this);
    }
}
