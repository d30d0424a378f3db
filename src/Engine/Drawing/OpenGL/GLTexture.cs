/*
 * Holds the driver's side of a Texture: its name, its sampling settings, the framebuffers that
 * render into it and a depth buffer. Create generates and allocates it without looking at errors;
 * OpenGLGpu.TryCreate checks for lack of memory afterwards. ApplySampling then follows changes of
 * filter, wrap and bias when the texture is drawn with, and BindFramebuffer makes framebuffers on
 * first need. Binding goes through GLState, so that its memory of the driver stays right.
 */
using Silk.NET.OpenGL;

namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>A texture as the driver knows it, with the framebuffers that draw into its layers and mip levels.</summary>
sealed class GLTexture(OpenGLGpu gpu, Texture texture, uint name) : GLResource(gpu)
{
    /// <summary>
    /// Holds only framebuffers that the driver accepted.
    /// </summary>
    readonly Dictionary<(int Layer, int Mip), uint> m_framebuffers = [];
    /// <summary>
    /// 0 until the first framebuffer with depth; one renderbuffer then serves mip level 0 of all
    /// layers.
    /// </summary>
    uint m_depth;
    (TextureFilter, TextureWrap, float)? m_sampling;

    public uint Name { get; } = name;
    public TextureTarget Target { get; } = texture.IsArray ? TextureTarget.Texture2DArray : TextureTarget.Texture2D;

    /// <summary>The number of the last picture that was drawn with it.</summary>
    public int LastPicture { get; set; }

    public static GLTexture Create(OpenGLGpu gpu, GLState state, GL gl, Texture texture)
    {
        var created = new GLTexture(gpu, texture, gl.GenTexture());
        var format = GLFormat.Of(texture.Format);
        state.BindTexture(GLState.ScratchUnit, created.Target, created.Name);
        Allocate(gl, state, created.Target, texture, format);
        // OpenGL's default for the last level is 1000. With 4 levels this sets 3, so the texture
        // counts as complete with those it has.
        gl.TexParameter(created.Target, TextureParameterName.TextureMaxLevel, texture.Mips - 1);
        // No sampling is remembered yet, so all parameters are sent.
        created.ApplySampling(gl, state, texture, GLState.ScratchUnit);
        return created;
    }

    static void Allocate(GL gl, GLState state, TextureTarget target, Texture texture, GLFormat format)
    {
        var (mips, width, height, layers) = ((uint)texture.Mips, (uint)texture.Width, (uint)texture.Height, (uint)texture.Layers);
        if (state.HasTextureStorage)
        {
            if (texture.IsArray) gl.TexStorage3D(target, mips, (SizedInternalFormat)format.Internal, width, height, layers);
            else gl.TexStorage2D(target, mips, (SizedInternalFormat)format.Internal, width, height);
            return;
        }
        // Each level is given memory by itself, and the empty span sends no texels. An array has
        // the same number of layers at each level.
        for (var mip = 0; mip < texture.Mips; mip++)
        {
            (width, height) = ((uint)texture.MipWidth(mip), (uint)texture.MipHeight(mip));
            if (texture.IsArray) gl.TexImage3D(target, mip, format.Internal, width, height, layers, 0, format.Pixels, format.Type, ReadOnlySpan<byte>.Empty);
            else gl.TexImage2D(target, mip, format.Internal, width, height, 0, format.Pixels, format.Type, ReadOnlySpan<byte>.Empty);
        }
    }

    /// <summary>Tells the driver of a changed filter, wrap or bias.</summary>
    public void ApplySampling(GL gl, GLState state, Texture texture, int unit)
    {
        var wanted = (texture.Filter, texture.Wrap, texture.MipBias);
        // Compared before binding, so an unchanged texture costs no driver call.
        if (m_sampling == wanted) return;
        m_sampling = wanted;
        state.BindTexture(unit, Target, Name);
        var isMipped = texture.Mips > 1;
        // Only the minifying filter can choose between mip levels. Bilinear with 5 levels gives
        // LinearMipmapNearest, with a single one plain Linear.
        var (min, mag) = texture.Filter switch
        {
            TextureFilter.Point => (isMipped ? TextureMinFilter.NearestMipmapNearest : TextureMinFilter.Nearest, TextureMagFilter.Nearest),
            TextureFilter.Bilinear => (isMipped ? TextureMinFilter.LinearMipmapNearest : TextureMinFilter.Linear, TextureMagFilter.Linear),
            _ => (isMipped ? TextureMinFilter.LinearMipmapLinear : TextureMinFilter.Linear, TextureMagFilter.Linear),
        };
        var wrap = texture.Wrap switch
        {
            TextureWrap.Repeat => TextureWrapMode.Repeat,
            TextureWrap.Mirror => TextureWrapMode.MirroredRepeat,
            _ => TextureWrapMode.ClampToEdge,
        };
        gl.TexParameter(Target, TextureParameterName.TextureMinFilter, (int)min);
        gl.TexParameter(Target, TextureParameterName.TextureMagFilter, (int)mag);
        gl.TexParameter(Target, TextureParameterName.TextureWrapS, (int)wrap);
        gl.TexParameter(Target, TextureParameterName.TextureWrapT, (int)wrap);
        gl.TexParameter(Target, TextureParameterName.TextureLodBias, texture.MipBias);
    }

    /// <summary>The framebuffer of one layer and mip level, left bound. 0 when the driver can't draw into it.</summary>
    public uint BindFramebuffer(GL gl, GLState state, Texture texture, int layer, int mip)
    {
        if (m_framebuffers.TryGetValue((layer, mip), out var framebuffer))
        {
            state.BindFramebuffer(framebuffer);
            return framebuffer;
        }
        framebuffer = gl.GenFramebuffer();
        state.BindFramebuffer(framebuffer);
        if (texture.IsArray) gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, Name, mip, layer);
        else gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, Target, Name, mip);
        // The depth buffer has the size of level 0, so smaller levels are drawn without one.
        if (texture is RenderTarget { DepthBits: > 0 } target && mip == 0) AttachDepth(gl, target);
        if (gl.CheckFramebufferStatus(FramebufferTarget.Framebuffer) != GLEnum.FramebufferComplete)
        {
            // Another framebuffer is bound before this one is deleted, so that GLState doesn't
            // remember a dead name. Nothing is stored, so the next call tries again.
            state.BindFramebuffer(0);
            gl.DeleteFramebuffer(framebuffer);
            return 0;
        }
        m_framebuffers[(layer, mip)] = framebuffer;
        return framebuffer;
    }

    public override void Delete(GL gl)
    {
        // A deleted texture doesn't take its framebuffers with it.
        foreach (var framebuffer in m_framebuffers.Values) gl.DeleteFramebuffer(framebuffer);
        if (m_depth != 0) gl.DeleteRenderbuffer(m_depth);
        gl.DeleteTexture(Name);
    }

    void AttachDepth(GL gl, RenderTarget target)
    {
        if (m_depth == 0)
        {
            m_depth = gl.GenRenderbuffer();
            gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, m_depth);
            // HasStencil picks the format; DepthBits only decides whether there is a depth buffer.
            gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, target.HasStencil ? InternalFormat.Depth24Stencil8 : InternalFormat.DepthComponent16,
                (uint)target.Width, (uint)target.Height);
        }
        gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, target.HasStencil ? FramebufferAttachment.DepthStencilAttachment : FramebufferAttachment.DepthAttachment,
            RenderbufferTarget.Renderbuffer, m_depth);
    }
}
