/*
 * Keeps a vertex array and its buffers in step with a Mesh that lives in memory. Bind runs before
 * a draw: it uploads the dirty bytes of the streams in use and of the indices, then describes the
 * attributes again if the layout or a buffer is new. Uploading has to come first, since Describe
 * points attributes at buffers that Upload creates.
 */
using Silk.NET.OpenGL;

namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>A mesh as the driver knows it. Before each draw it takes over what changed.</summary>
sealed class GLMesh : GLResource
{
    readonly uint m_vertexArray;
    readonly uint[] m_buffers = new uint[Mesh.MaxStreams + 1];
    readonly int[] m_sizes = new int[Mesh.MaxStreams + 1];
    VertexLayout? m_layout;

    public GLMesh(OpenGLGpu gpu, GL gl, Mesh mesh) : base(gpu)
    {
        m_vertexArray = gl.GenVertexArray();
        // Streams that the present layout doesn't use are marked too, so that they upload in full
        // once a later layout needs them.
        for (var i = 0; i < Mesh.MaxStreams; i++) mesh.Stream(i).MarkDirty();
        mesh.IndexBuffer.MarkDirty();
    }

    public void Bind(GL gl, GLState state, Mesh mesh)
    {
        // This comes first because the vertex array records the index buffer that is bound while
        // it is current; a clean index buffer isn't bound again.
        state.BindVertexArray(m_vertexArray);
        for (var i = 0; i < mesh.Layout.StreamCount; i++) Upload(gl, BufferTargetARB.ArrayBuffer, i, ref mesh.Stream(i));
        Upload(gl, BufferTargetARB.ElementArrayBuffer, Mesh.MaxStreams, ref mesh.IndexBuffer);
        if (!ReferenceEquals(m_layout, mesh.Layout)) Describe(gl, mesh.Layout);
    }

    public override void Delete(GL gl)
    {
        gl.DeleteVertexArray(m_vertexArray);
        foreach (var buffer in m_buffers)
            if (buffer != 0) gl.DeleteBuffer(buffer);
    }

    void Upload(GL gl, BufferTargetARB target, int i, ref MeshBuffer buffer)
    {
        var (start, length) = (0, 0);
        if (!buffer.IsAllDirty && !buffer.TryTakeDirty(out start, out length)) return;
        if (m_buffers[i] == 0)
        {
            m_buffers[i] = gl.GenBuffer();
            // Attributes point at the buffer that was bound when they were described, so a new one
            // forces Describe.
            m_layout = null;
        }
        gl.BindBuffer(target, m_buffers[i]);
        if (buffer.IsAllDirty || buffer.Length > m_sizes[i])
        {
            // A new store, so that the card need not finish drawing from the old one first.
            gl.BufferData(target, buffer.Bytes, BufferUsageARB.DynamicDraw);
            m_sizes[i] = buffer.Length;
            buffer.MarkClean();
            return;
        }
        do gl.BufferSubData(target, start, buffer.Bytes.Slice(start, length));
        while (buffer.TryTakeDirty(out start, out length));
    }

    unsafe void Describe(GL gl, VertexLayout layout)
    {
        m_layout = layout;
        for (var attribute = 0u; attribute < 8; attribute++)
            if (!layout.Has((VertexAttribute)attribute)) gl.DisableVertexAttribArray(attribute);
        for (var i = 0; i < layout.Elements.Length; i++)
        {
            var element = layout.Elements[i];
            var location = (uint)element.Attribute;
            gl.BindBuffer(BufferTargetARB.ArrayBuffer, m_buffers[element.Stream]);
            gl.EnableVertexAttribArray(location);
            // Bytes are normalised, so 255 reads as 1. The pointer is an offset into the bound
            // buffer.
            gl.VertexAttribPointer(location, element.Components, element.IsBytes ? VertexAttribPointerType.UnsignedByte : VertexAttribPointerType.Float,
                element.IsBytes, (uint)layout.Stride(element.Stream), (void*)layout.Offset(i));
        }
    }
}
