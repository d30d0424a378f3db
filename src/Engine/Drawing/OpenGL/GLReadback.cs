/*
 * Reads texels back without stalling: the constructor queues a copy into a pixel pack buffer and
 * sets a fence behind it, and Finish later moves the result into Bytes. Finish runs from IsDone
 * once the fence has passed, or from Wait. The framebuffer to read from must be bound before
 * construction.
 */
using Silk.NET.OpenGL;

namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>Texels that the card copies into a buffer of its own first, so that nobody waits.</summary>
sealed class GLReadback : Readback
{
    readonly GL m_gl;
    readonly GLFence m_fence;
    readonly uint m_buffer;
    bool m_isDone;

    public unsafe GLReadback(OpenGLGpu gpu, GL gl, TextureFormat format, TextureRegion region)
    {
        m_gl = gl;
        Bytes = new byte[region.Width * region.Height * format.BytesPerTexel()];
        m_buffer = gl.GenBuffer();
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, m_buffer);
        gl.BufferData(BufferTargetARB.PixelPackBuffer, (nuint)Bytes.Length, null, BufferUsageARB.StreamRead);
        var (pixels, type) = (GLFormat.Of(format).Pixels, GLFormat.Of(format).Type);
        // With a pack buffer bound, the null pointer means offset 0 in that buffer.
        gl.ReadPixels(region.X, region.Y, (uint)region.Width, (uint)region.Height, pixels, type, null);
        // Unbound again, or a later ReadPixels into memory would take its pointer for an offset.
        gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
        m_fence = new GLFence(gpu, gl);
    }

    public override bool IsDone
    {
        get
        {
            if (!m_isDone && m_fence.IsPassed) Finish();
            return m_isDone;
        }
    }

    public override void Wait()
    {
        if (m_isDone) return;
        m_fence.Wait();
        Finish();
    }

    public override void Dispose()
    {
        if (m_isDone) return;
        m_isDone = HasError = true;
        // After a lost context the name means nothing, so there is nothing to delete.
        if (!m_fence.IsLost) m_gl.DeleteBuffer(m_buffer);
        m_fence.Dispose();
    }

    void Finish()
    {
        m_isDone = true;
        HasError = m_fence.IsLost;
        if (!HasError)
        {
            m_gl.BindBuffer(BufferTargetARB.PixelPackBuffer, m_buffer);
            m_gl.GetBufferSubData<byte>(BufferTargetARB.PixelPackBuffer, 0, Bytes);
            m_gl.BindBuffer(BufferTargetARB.PixelPackBuffer, 0);
            m_gl.DeleteBuffer(m_buffer);
        }
        m_fence.Dispose();
    }
}
