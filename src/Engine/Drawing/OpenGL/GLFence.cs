using Silk.NET.OpenGL;

namespace Zarnock.Engine.Drawing.OpenGL;

sealed class GLFence(OpenGLGpu gpu, GL gl) : GpuFence
{
    readonly int m_epoch = gpu.Epoch;
    nint m_sync = gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None);
    bool m_isPassed;

    /// <summary>The context went before the mark was reached.</summary>
    public bool IsLost => gpu.Epoch != m_epoch;

    public override bool IsPassed => m_isPassed || Poll(0);

    public override void Wait()
    {
        while (!m_isPassed) Poll(1_000_000_000);
    }

    public override void Dispose()
    {
        m_isPassed = true;
        if (m_sync != 0 && !IsLost) gl.DeleteSync(m_sync);
        m_sync = 0;
    }

    bool Poll(ulong nanoseconds)
    {
        // Asking also sends off the work before the mark, or it might never be reached.
        if (IsLost || gl.ClientWaitSync(m_sync, SyncObjectMask.Bit, nanoseconds) is not GLEnum.TimeoutExpired) m_isPassed = true;
        return m_isPassed;
    }
}
