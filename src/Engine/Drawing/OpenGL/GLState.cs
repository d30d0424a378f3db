/*
 * Remembers what was last sent to the driver and skips calls that would change nothing. The
 * setters compare with their fields, store the new value and send it, so a call that goes around
 * this class leaves the fields wrong until they are reset. Forget does that for object names after
 * deletions, and OpenMasks for the write masks before a clear. OpenGLGpu makes a new instance for
 * each context.
 */
using Silk.NET.OpenGL;

namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>What the driver is set to, so that only changes are sent.</summary>
sealed class GLState(GL gl, int textureUnits)
{
    /// <summary>The unit for textures that are being changed, not drawn with.</summary>
    public const int ScratchUnit = 0;

    /// <summary>A texture gets all its memory at once. Otherwise it is given some with each of its levels, and some drivers move it then.</summary>
    public bool HasTextureStorage { get; } = gl.IsExtensionPresent("GL_ARB_texture_storage");

    /// <summary>
    /// The index is the texture unit. A cleared entry has target 0, which no texture uses, so the
    /// first bind is sent.
    /// </summary>
    readonly (TextureTarget Target, uint Name)[] m_textures = new (TextureTarget, uint)[textureUnits];
    uint m_program, m_vertexArray, m_framebuffer = uint.MaxValue;
    int m_unit = -1;
    /// <summary>
    /// The starting values here and below differ from ordinary settings, so the first call of a
    /// setter goes through.
    /// </summary>
    Rect m_viewport = new(-1, -1, -1, -1);
    Rect? m_scissor = new Rect(-1, -1, -1, -1);
    (BlendFactor Source, BlendFactor Destination) m_blend = ((BlendFactor)(-1), 0);
    ColorMask m_colorMask = (ColorMask)(-1);
    (CompareFunction Test, bool Write) m_depth = ((CompareFunction)(-1), false);
    StencilState m_stencil = new(-1, 0, 0, 0, 0);

    public void UseProgram(uint program)
    {
        if (m_program == program) return;
        gl.UseProgram(m_program = program);
    }

    public void BindVertexArray(uint vertexArray)
    {
        if (m_vertexArray == vertexArray) return;
        gl.BindVertexArray(m_vertexArray = vertexArray);
    }

    public void BindFramebuffer(uint framebuffer)
    {
        if (m_framebuffer == framebuffer) return;
        gl.BindFramebuffer(FramebufferTarget.Framebuffer, m_framebuffer = framebuffer);
    }

    public void BindTexture(int unit, TextureTarget target, uint name)
    {
        // The unit is made active even when the texture is already bound there, since callers go
        // on to change the texture of the active unit.
        if (m_unit != unit)
        {
            gl.ActiveTexture(TextureUnit.Texture0 + unit);
            m_unit = unit;
        }
        if (m_textures[unit] == (target, name)) return;
        gl.BindTexture(target, name);
        m_textures[unit] = (target, name);
    }

    /// <summary>Names of deleted things are given out again, so nothing may be remembered of them.</summary>
    public void Forget()
    {
        Array.Clear(m_textures);
        // 0 would be a real value, the one that unbinds. With MaxValue the next bind is sent, be
        // it of 0 or of a name.
        m_program = uint.MaxValue;
        m_vertexArray = uint.MaxValue;
        m_framebuffer = uint.MaxValue;
    }

    public void SetViewport(Rect pixels)
    {
        if (m_viewport == pixels) return;
        m_viewport = pixels;
        // A negative size is an error in OpenGL, and cast to uint it would be huge, so it counts
        // as 0.
        gl.Viewport((int)pixels.X, (int)pixels.Y, (uint)Math.Max(0, pixels.Width), (uint)Math.Max(0, pixels.Height));
    }

    public void SetScissor(Rect? pixels)
    {
        if (m_scissor == pixels) return;
        // Null turns clipping off; a box without area keeps it on and lets nothing through.
        Enable(EnableCap.ScissorTest, pixels is not null);
        m_scissor = pixels;
        if (pixels is { } box) gl.Scissor((int)box.X, (int)box.Y, (uint)Math.Max(0, box.Width), (uint)Math.Max(0, box.Height));
    }

    public void SetBlend(BlendFactor source, BlendFactor destination)
    {
        if (m_blend == (source, destination)) return;
        m_blend = (source, destination);
        // One and Zero give the source alone, which is what drawing without blending does, so the
        // blend function needn't be sent.
        var replaces = source == BlendFactor.One && destination == BlendFactor.Zero;
        Enable(EnableCap.Blend, !replaces);
        if (!replaces) gl.BlendFunc(Factor(source), Factor(destination));
    }

    public void SetColorMask(ColorMask mask)
    {
        if (m_colorMask == mask) return;
        m_colorMask = mask;
        gl.ColorMask((mask & ColorMask.Red) != 0, (mask & ColorMask.Green) != 0, (mask & ColorMask.Blue) != 0, (mask & ColorMask.Alpha) != 0);
    }

    public void SetDepth(CompareFunction test, bool write)
    {
        // Both let everything pass, and as one value they don't count as a change.
        if (test == CompareFunction.Disabled) test = CompareFunction.Always;
        if (m_depth == (test, write)) return;
        m_depth = (test, write);
        // OpenGL writes no depth while the test is off. Always with write therefore keeps it on,
        // and only Always without write turns it off.
        Enable(EnableCap.DepthTest, write || test != CompareFunction.Always);
        gl.DepthFunc(Function(test));
        gl.DepthMask(write);
    }

    public void SetStencil(StencilState stencil)
    {
        if (m_stencil == stencil) return;
        m_stencil = stencil;
        Enable(EnableCap.StencilTest, stencil.IsActive);
        gl.StencilFunc(stencil.Comparison is 0 or > 8 ? GLEnum.Always : (GLEnum)Function((CompareFunction)stencil.Comparison), stencil.Reference, (uint)stencil.ReadMask);
        // Pixels that fail the stencil or depth test leave the stencil as it is; only those that
        // pass both apply the operation.
        gl.StencilOp(GLEnum.Keep, GLEnum.Keep, Operation((StencilOperation)stencil.Operation));
        gl.StencilMask((uint)stencil.WriteMask);
    }

    /// <summary>Clearing goes through the masks of the last draw: they are out of the way until the next one.</summary>
    public void OpenMasks()
    {
        gl.ColorMask(true, true, true, true);
        gl.DepthMask(true);
        gl.StencilMask(255);
        // The driver now differs from the last draw's settings, so the fields are reset to make
        // the next draw send its own.
        m_colorMask = (ColorMask)(-1);
        m_depth = ((CompareFunction)(-1), false);
        m_stencil = new StencilState(-1, 0, 0, 0, 0);
    }

    void Enable(EnableCap what, bool on)
    {
        if (on) gl.Enable(what);
        else gl.Disable(what);
    }

    static BlendingFactor Factor(BlendFactor factor) => factor switch
    {
        BlendFactor.Zero => BlendingFactor.Zero,
        BlendFactor.DstColor => BlendingFactor.DstColor,
        BlendFactor.SrcColor => BlendingFactor.SrcColor,
        BlendFactor.OneMinusDstColor => BlendingFactor.OneMinusDstColor,
        BlendFactor.SrcAlpha => BlendingFactor.SrcAlpha,
        BlendFactor.OneMinusSrcColor => BlendingFactor.OneMinusSrcColor,
        BlendFactor.DstAlpha => BlendingFactor.DstAlpha,
        BlendFactor.OneMinusDstAlpha => BlendingFactor.OneMinusDstAlpha,
        BlendFactor.SrcAlphaSaturate => BlendingFactor.SrcAlphaSaturate,
        BlendFactor.OneMinusSrcAlpha => BlendingFactor.OneMinusSrcAlpha,
        _ => BlendingFactor.One,
    };

    /// <summary>
    /// The stencil test uses this too, since OpenGL has the same constants for both tests.
    /// </summary>
    static DepthFunction Function(CompareFunction function) => function switch
    {
        CompareFunction.Never => DepthFunction.Never,
        CompareFunction.Less => DepthFunction.Less,
        CompareFunction.Equal => DepthFunction.Equal,
        CompareFunction.LessEqual => DepthFunction.Lequal,
        CompareFunction.Greater => DepthFunction.Greater,
        CompareFunction.NotEqual => DepthFunction.Notequal,
        CompareFunction.GreaterEqual => DepthFunction.Gequal,
        _ => DepthFunction.Always,
    };

    static GLEnum Operation(StencilOperation operation) => operation switch
    {
        StencilOperation.Zero => GLEnum.Zero,
        StencilOperation.Replace => GLEnum.Replace,
        StencilOperation.IncrementSaturate => GLEnum.Incr,
        StencilOperation.DecrementSaturate => GLEnum.Decr,
        StencilOperation.Invert => GLEnum.Invert,
        StencilOperation.IncrementWrap => GLEnum.IncrWrap,
        StencilOperation.DecrementWrap => GLEnum.DecrWrap,
        _ => GLEnum.Keep,
    };
}
