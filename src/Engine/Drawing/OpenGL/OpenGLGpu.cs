/*
 * Carries out the drawing commands of Gpu with OpenGL. Between BeginList and EndList, SetTarget
 * chooses a framebuffer, and Draw finds the program, sets uniforms and state, and lets GLMesh and
 * GLTexture upload what they lack. Drawing to the screen goes into m_picture, which ShowScreen
 * copies to the window. Textures, meshes and programs are made on first need; textures and meshes
 * are deleted from a queue, since OpenGL may be called only where the context is current. Epoch
 * tells objects of the present context from those of a lost one. State goes through m_state, which
 * must forget names when programs or queued objects are deleted.
 */
using System.Collections.Concurrent;
using System.Numerics;
using Silk.NET.OpenGL;
using Zarnock.Engine.Platform;

namespace Zarnock.Engine.Drawing.OpenGL;

/// <summary>Draws with OpenGL 3.3.</summary>
sealed class OpenGLGpu : Gpu
{
    readonly IGraphicsContext m_context;
    readonly ConcurrentQueue<GLResource> m_deleted = [];
    /// <summary>
    /// Null marks a shader that didn't compile, so it isn't tried again at each draw.
    /// </summary>
    readonly Dictionary<(ShaderSource, int Pass, uint Variant), GLProgram?> m_programs = [];
    /// <summary>
    /// Weak, so that the table keeps no texture alive. Entries can outlive their texture or its
    /// name, which is why FindTexture checks again.
    /// </summary>
    readonly Dictionary<nint, WeakReference<Texture>> m_textures = [];
    readonly PropertyBlock m_drawValues = new();
    GL m_gl;
    GLState m_state;
    // What the window shows. It stays here between pictures, since what the window itself keeps is up to the driver.
    RenderTarget? m_picture;
    Rect? m_scissor;
    int m_thread = Environment.CurrentManagedThreadId;
    Matrix4x4 m_viewProjection = Matrix4x4.Identity;
    Vector2Int m_targetSize, m_windowSize;
    /// <summary>
    /// The bits of m_knownDefaults are attributes whose constant value is known to be set.
    /// </summary>
    int m_knownDefaults, m_shownPictures;
    bool m_isDisposed, m_isOffscreen, m_isOnPicture;

    public OpenGLGpu(IGraphicsContext context)
    {
        m_context = context;
        (m_gl, m_state, Limits) = Connect();
        DeviceName = m_gl.GetStringS(StringName.Renderer) ?? "OpenGL";
        // Last, since it draws and needs the limits and the device name.
        CheckDrawing();
    }

    public override string DeviceName { get; }
    public override GpuLimits Limits { get; }
    public override Vector2Int ScreenSize => m_isOffscreen ? new(m_picture!.Width, m_picture.Height) : m_context.Size;

    // OpenGL 3.3 promises everything for the formats that we have.
    public override bool Supports(TextureFormat format, FormatUses uses) => true;

    public override unsafe void Read(Texture texture, TextureRegion region, Span<byte> texels)
    {
        BeginRead(texture, region);
        // A region of 2 x 2 with 4 bytes per texel needs 16 bytes. ReadPixels gets a bare pointer
        // and doesn't know where the span ends, so the length is compared here.
        if (texels.Length < region.Width * region.Height * texture.Format.BytesPerTexel()) throw new ArgumentException("The texels don't fit.", nameof(texels));
        var format = GLFormat.Of(texture.Format);
        fixed (byte* target = texels)
            m_gl.ReadPixels(region.X, region.Y, (uint)region.Width, (uint)region.Height, format.Pixels, format.Type, target);
    }

    public override Readback RequestRead(Texture texture, TextureRegion region)
    {
        BeginRead(texture, region);
        return new GLReadback(this, m_gl, texture.Format, region);
    }

    public override unsafe void ReadScreen(Span<byte> texels)
    {
        CheckThread();
        var size = ScreenSize;
        if (texels.Length < size.X * size.Y * 4) throw new ArgumentException("The picture doesn't fit.", nameof(texels));
        BindFramebuffer(Picture(), 0, 0);
        fixed (byte* target = texels)
            m_gl.ReadPixels(0, 0, (uint)size.X, (uint)size.Y, PixelFormat.Rgba, PixelType.UnsignedByte, target);
    }

    public override GpuFence CreateFence() => new GLFence(this, m_gl);

    public override void Flush() => m_gl.Flush();

    public override void ReleaseUnseen()
    {
        // A draw marks its textures with m_shownPictures + 1. After 4 pictures, those of the fifth
        // get 5, and ShowScreen then counts to 5: a mark of 4 means not in the last picture. Only
        // textures with Fill go, since TryCreate can fill them again.
        foreach (var reference in m_textures.Values)
            if (reference.TryGetTarget(out var texture) && texture is { Fill: not null, Backing: GLTexture backing } && backing.LastPicture < m_shownPictures)
                texture.Release();
        DeletePending();
    }

    public override void ReleaseUnusedShaders()
    {
        // Removing entries while enumerating a Dictionary is allowed in .NET. Programs that failed
        // stay, so their errors aren't logged again.
        foreach (var (key, program) in m_programs)
        {
            if (program is null || program.LastPicture >= m_shownPictures) continue;
            m_gl.DeleteProgram(program.Name);
            m_programs.Remove(key);
        }
        m_state.Forget();
        if (m_gl.IsExtensionPresent("GL_ARB_ES2_compatibility")) m_gl.ReleaseShaderCompiler();
    }

    public override void GenerateMips(Texture texture)
    {
        if (texture.Mips == 1) return;
        var backing = BackingOf(texture);
        m_state.BindTexture(GLState.ScratchUnit, backing.Target, backing.Name);
        m_gl.GenerateMipmap(backing.Target);
    }

    public override string? Check(Shader shader)
    {
        CheckThread();
        // The number of combinations doubles with each keyword, so only some are tried. For 3
        // keywords these are 0, 1, 2, 4 and 7: none, each alone, and all together.
        var variants = Enumerable.Range(0, shader.Source.Keywords.Count).Select(i => 1u << i).Prepend(0u).Append((1u << shader.Source.Keywords.Count) - 1);
        try
        {
            foreach (var variant in variants)
                for (var pass = 0; pass < shader.PassCount; pass++)
                    m_gl.DeleteProgram(GLProgram.Compile(m_gl, m_state, shader.Source, pass, variant).Name);
            return null;
        }
        catch (ShaderException e)
        {
            return e.Message;
        }
        finally
        {
            // Compiling puts programs in use that are deleted at once, so their names must not
            // stay remembered.
            m_state.Forget();
        }
    }

    public override Texture? FindTexture(nint nativeHandle) =>
        m_textures.TryGetValue(nativeHandle, out var reference) && reference.TryGetTarget(out var texture) && HandleOf(texture) == nativeHandle ? texture : null;

    /// <summary>Shows one colour, at once: until the game has something to show, the window would stand there black.</summary>
    public void Fill(Color color)
    {
        // Framebuffer 0 is the window itself; m_picture isn't touched.
        m_state.BindFramebuffer(0);
        m_state.SetScissor(null);
        Clear(color, ClearFlags.Color, 1, 0);
        m_context.Present();
    }

    public override void Dispose()
    {
        if (m_isDisposed) return;
        // The shared offscreen device is handed back and lives on, ready for the next Open.
        if (m_isOffscreen)
        {
            OffscreenGpu.Return(this);
            return;
        }
        // The queue needs the context, so it goes first. The new Epoch then makes the remaining
        // objects count as dead, and finalizers that run later queue nothing.
        DeletePending();
        m_isDisposed = true;
        Epoch++;
        m_context.Dispose();
    }

    /// <summary>Draws into a picture of this size from now on, and on the calling thread.</summary>
    internal void BeginOffscreen(Vector2Int size)
    {
        m_thread = Environment.CurrentManagedThreadId;
        m_context.MakeCurrent(true);
        m_isOffscreen = true;
        Fit(size);
    }

    internal void EndOffscreen()
    {
        // Deleting needs the context, so it comes before giving it up.
        DeletePending();
        m_context.MakeCurrent(false);
        // No managed thread has the number 0, so CheckThread refuses all until BeginOffscreen.
        m_thread = 0;
    }

    /// <summary>Any thread may give something up; it is deleted on the main thread.</summary>
    internal void DeleteLater(GLResource resource)
    {
        // Objects of an earlier context went with it, and their names may now belong to others.
        if (!m_isDisposed && resource.IsAlive) m_deleted.Enqueue(resource);
    }

    /// <summary>Starts over with a new context. What has a copy in memory comes back by itself when it is next drawn.</summary>
    internal void RestoreContext()
    {
        // From here on, Holds and IsAlive say no to what the old context had. Programs and the
        // handle table are dropped, and Connect gives a GLState without memory. Limits stay as
        // first measured.
        Epoch++;
        m_context.Recreate();
        m_programs.Clear();
        m_textures.Clear();
        m_knownDefaults = 0;
        (m_gl, m_state, _) = Connect();
        RaiseRestored();
    }

    protected internal override bool Holds(Texture texture) => texture.Backing is GLTexture backing && backing.Gpu == this && backing.IsAlive;

    protected internal override nint HandleOf(Texture texture) => Holds(texture) ? (nint)((GLTexture)texture.Backing!).Name : 0;

    protected internal override bool TryCreate(Texture texture)
    {
        if (Holds(texture)) return true;
        CheckThread();
        if (texture.IsDestroyed || Math.Max(texture.Width, texture.Height) > Limits.MaxTextureSize || texture.Layers > Limits.MaxArrayLayers) return false;
        // Errors stay in the driver until read. Old ones are taken out first, so that OutOfMemory
        // below can only come from Create.
        while (m_gl.GetError() != GLEnum.NoError) { }
        var backing = GLTexture.Create(this, m_state, m_gl, texture);
        if (m_gl.GetError() == GLEnum.OutOfMemory)
        {
            backing.Dispose();
            return false;
        }
        (texture.Backing as IDisposable)?.Dispose();
        // Set before the uploads, which take it from the texture; Fill too then finds the texture
        // held and doesn't create it again.
        texture.Backing = backing;
        m_textures[(nint)backing.Name] = new WeakReference<Texture>(texture);
        if (texture.IsReadable)
            for (var layer = 0; layer < texture.Layers; layer++)
                for (var mip = 0; mip < texture.Mips; mip++)
                    Upload(texture, new TextureRegion(0, 0, texture.MipWidth(mip), texture.MipHeight(mip), layer, mip), texture.GetPixels(layer, mip), 0);
        texture.Fill?.Invoke(texture);
        return true;
    }

    protected internal override void Write(Texture texture, TextureRegion region, ReadOnlySpan<byte> texels, int rowBytes)
    {
        // Asked before BackingOf, which may create the texture and so change the answer.
        var isNew = !Holds(texture);
        BackingOf(texture);
        // A new texture has just taken over its copy in memory, with these texels in it.
        if (!isNew || !texture.IsReadable) Upload(texture, region, texels, rowBytes);
    }

    private protected override void ShowScreen()
    {
        m_shownPictures++;
        DeletePending();
        if (m_isOffscreen) m_gl.Flush();
        else ShowInWindow();
        if (m_context.IsLost) RestoreContext();
    }

    private protected override void BeginList()
    {
        CheckThread();
        m_viewProjection = Matrix4x4.Identity;
        // Cleared before SetTarget, which applies it to the new target.
        m_scissor = null;
        SetTarget(null, 0, 0, false);
    }

    private protected override void EndList() => m_state.SetScissor(null);

    private protected override void SetTarget(RenderTarget? target, int layer, int mip, bool discard)
    {
        // SetScissor below reads this: Limit applies to the picture only.
        m_isOnPicture = target is null;
        target ??= Picture();
        BindFramebuffer(target, layer, mip);
        m_targetSize = new Vector2Int(target.MipWidth(mip), target.MipHeight(mip));
        SetScissor(m_scissor);
        SetViewport(new Rect(0, 0, m_targetSize.X, m_targetSize.Y));
        var (width, height) = ((float)m_targetSize.X, (float)m_targetSize.Y);
        // For 800 x 600 this is about (800, 600, 1.00125, 1.00167).
        m_drawValues.SetVector(ShaderIds.ScreenParams, new Vector4(width, height, 1 + 1 / width, 1 + 1 / height));
    }

    private protected override void Clear(Vector4 color, ClearFlags flags, float depth, int stencil)
    {
        // A clear obeys the write masks and the scissor. Only the masks are opened, so a scissor
        // still confines it.
        m_state.OpenMasks();
        m_gl.ClearColor(color.X, color.Y, color.Z, color.W);
        m_gl.ClearDepth((double)depth);
        m_gl.ClearStencil(stencil);
        m_gl.Clear((flags.HasFlag(ClearFlags.Color) ? ClearBufferMask.ColorBufferBit : 0)
            | (flags.HasFlag(ClearFlags.Depth) ? ClearBufferMask.DepthBufferBit : 0)
            | (flags.HasFlag(ClearFlags.Stencil) ? ClearBufferMask.StencilBufferBit : 0));
    }

    private protected override void SetViewport(Rect pixels) => m_state.SetViewport(pixels);

    private protected override void SetScissor(Rect? pixels)
    {
        // Kept as it was asked for, uncut, since SetTarget applies it again to targets that Limit
        // doesn't concern.
        m_scissor = pixels;
        m_state.SetScissor(m_isOnPicture && Limit is { } limit ? pixels?.Within(limit) ?? limit : pixels);
    }

    private protected override void SetViewProjection(in Matrix4x4 view, in Matrix4x4 projection) => m_viewProjection = view * projection;

    private protected override unsafe void Draw(Mesh mesh, in Matrix4x4 objectToWorld, Material material, SubMesh subMesh, int pass, PropertyBlock? properties)
    {
        // The error was logged when compiling first failed; the draw is left out.
        if (FindProgram(material, pass) is not { } program) return;
        m_state.UseProgram(program.Name);
        program.LastPicture = m_shownPictures + 1;
        m_drawValues.SetMatrix(ShaderIds.ObjectToWorld, objectToWorld);
        // Matrices of System.Numerics multiply row vectors, so the object's own transform stands
        // on the left.
        m_drawValues.SetMatrix(ShaderIds.ObjectToClip, objectToWorld * m_viewProjection);
        var values = new DrawValues(m_drawValues, properties, material);
        // A uniform without a value gets zeros; the program would otherwise keep what an earlier
        // draw gave it.
        foreach (var uniform in program.Uniforms)
        {
            if (uniform.IsTexture) Bind(uniform, values);
            else if (values.TryGet(uniform.Id, out var kind, out var numbers, out _)) uniform.Set(m_gl, kind, numbers);
            else uniform.Set(m_gl, PropertyKind.Float, default);
        }

        // Where no value is given, colours with premultiplied alpha are blended, all channels
        // written, and depth neither tested nor written.
        m_state.SetBlend((BlendFactor)values.GetInt(ShaderIds.SrcBlend, (int)BlendFactor.One),
            (BlendFactor)values.GetInt(ShaderIds.DstBlend, (int)BlendFactor.OneMinusSrcAlpha));
        m_state.SetColorMask((ColorMask)values.GetInt(ShaderIds.ColorMask, (int)ColorMask.All));
        m_state.SetDepth((CompareFunction)values.GetInt(ShaderIds.ZTestMode, (int)CompareFunction.Always), values.GetInt(ShaderIds.ZWrite, 0) != 0);
        m_state.SetStencil(new StencilState(values.GetInt(ShaderIds.Stencil, 0), values.GetInt(ShaderIds.StencilComparison, (int)CompareFunction.Always),
            values.GetInt(ShaderIds.StencilOperation, 0), values.GetInt(ShaderIds.StencilReadMask, 255), values.GetInt(ShaderIds.StencilWriteMask, 255)));

        // A mesh may come with the backing of another device or of a lost context, whose names
        // mean nothing here.
        if (mesh.Backing is not GLMesh backing || backing.Gpu != this || !backing.IsAlive)
        {
            (mesh.Backing as IDisposable)?.Dispose();
            mesh.Backing = backing = new GLMesh(this, m_gl, mesh);
        }
        backing.Bind(m_gl, m_state, mesh);
        SetAbsentAttributes(mesh.Layout.AttributeMask);
        var topology = subMesh.Topology switch
        {
            MeshTopology.Lines => PrimitiveType.Lines,
            MeshTopology.LineStrip => PrimitiveType.LineStrip,
            MeshTopology.Points => PrimitiveType.Points,
            _ => PrimitiveType.Triangles,
        };
        // The last argument is a byte offset: FirstIndex 6 is 12 bytes with 16-bit indices, 24
        // with 32-bit ones.
        m_gl.DrawElements(topology, (uint)subMesh.IndexCount, mesh.Has32BitIndices ? DrawElementsType.UnsignedInt : DrawElementsType.UnsignedShort,
            (void*)(subMesh.FirstIndex * (mesh.Has32BitIndices ? 4 : 2)));
    }

    RenderTarget Picture()
    {
        if (!m_isOffscreen) Fit(m_context.Size);
        return m_picture!;
    }

    void Fit(Vector2Int size)
    {
        // A new size starts with a new target, and the old picture isn't carried over.
        if (m_picture is not null && m_picture.Width == size.X && m_picture.Height == size.Y) return;
        m_picture?.Dispose();
        m_picture = new RenderTarget(size.X, size.Y, 24, name: "Screen");
    }

    void ShowInWindow()
    {
        var size = ScreenSize;
        // After parts alone, the driver takes over a new size of the window only once a whole picture has been shown: the one that is there already.
        if (m_context.ShowsParts && m_windowSize != size && m_windowSize != default) m_context.Present();
        m_windowSize = size;
        // A window that doesn't keep its picture needs the whole of it, whatever Limit says.
        var part = m_context.ShowsParts ? Limit : null;
        CopyToWindow(part ?? new(0, 0, size.X, size.Y));
        m_context.Present(part);
    }

    void CopyToWindow(Rect pixels)
    {
        var (left, bottom, right, top) = ((int)pixels.XMin, (int)pixels.YMin, (int)pixels.XMax, (int)pixels.YMax);
        BindFramebuffer(Picture(), 0, 0);
        // Binds the draw side alone, past m_state, which goes on believing in the picture's
        // framebuffer. BindFramebuffer(0) at the end is therefore sent, and both sides agree
        // again.
        m_gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, 0);
        // A blit is clipped by the scissor.
        m_state.SetScissor(null);
        m_gl.BlitFramebuffer(left, bottom, right, top, left, bottom, right, top, ClearBufferMask.ColorBufferBit, BlitFramebufferFilter.Nearest);
        m_state.BindFramebuffer(0);
    }

    GLProgram? FindProgram(Material material, int pass)
    {
        var key = (material.Shader.Source, pass, material.Variant);
        if (m_programs.TryGetValue(key, out var program)) return program;
        try
        {
            program = GLProgram.Compile(m_gl, m_state, key.Source, pass, key.Variant);
        }
        catch (ShaderException e)
        {
            // Remembered as missing: said once, and the rest of the picture goes on.
            Log.Exception(e, material);
        }
        return m_programs[key] = program;
    }

    void Bind(GLUniform uniform, in DrawValues values)
    {
        values.TryGet(uniform.Id, out _, out _, out var texture);
        // White stands in for a texture that is missing, destroyed, of the other kind or
        // impossible to create, so that the draw goes on.
        if (texture is null || texture.IsDestroyed || texture.IsArray != uniform.IsArrayTexture || !TryCreate(texture))
            texture = uniform.IsArrayTexture ? Texture.WhiteArray : Texture.White;
        var backing = BackingOf(texture);
        backing.LastPicture = m_shownPictures + 1;
        m_state.BindTexture(uniform.Unit, backing.Target, backing.Name);
        backing.ApplySampling(m_gl, m_state, texture, uniform.Unit);
    }

    /// <summary>An attribute that a mesh lacks reads 0, the colour white. Drawing with one that has it leaves the value undefined.</summary>
    void SetAbsentAttributes(int present)
    {
        // Attributes absent now and not known to hold their default. With 0b11 present first, 2 to
        // 7 are set. A mesh with 0b111 then needs none, but leaves attribute 2 undefined, so after
        // it 0b11 sets 2 again.
        var unknown = ~present & ~m_knownDefaults & 0xFF;
        for (var i = 0u; unknown != 0; i++, unknown >>= 1)
        {
            if ((unknown & 1) == 0) continue;
            var value = i == (uint)VertexAttribute.Color ? 1f : 0f;
            m_gl.VertexAttrib4(i, value, value, value, value);
        }
        m_knownDefaults = ~present & 0xFF;
    }

    void BeginRead(Texture texture, TextureRegion region)
    {
        CheckThread();
        texture.Check(region);
        BindFramebuffer(texture, region.Layer, region.Mip);
        // Rows are packed without padding, as the length check in Read assumes.
        m_gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
    }

    void BindFramebuffer(Texture texture, int layer, int mip)
    {
        if (BackingOf(texture).BindFramebuffer(m_gl, m_state, texture, layer, mip) == 0)
            throw new InvalidOperationException($"The graphics card can't draw into \"{texture.Name}\" ({texture.Format}, {texture.Width} x {texture.Height}).");
    }

    /// <summary>
    /// For callers that can't go on without the texture: a refusal by TryCreate becomes an
    /// exception.
    /// </summary>
    GLTexture BackingOf(Texture texture) => TryCreate(texture)
        ? (GLTexture)texture.Backing!
        : throw new InvalidOperationException($"The graphics card can't hold \"{texture.Name}\" ({texture.Format}, {texture.Width} x {texture.Height}, {texture.Layers} layers).");

    void Upload(Texture texture, TextureRegion region, ReadOnlySpan<byte> texels, int rowBytes)
    {
        CheckThread();
        var backing = (GLTexture)texture.Backing!;
        var format = GLFormat.Of(texture.Format);
        m_state.BindTexture(GLState.ScratchUnit, backing.Target, backing.Name);
        // The row length counts texels, not bytes: 256 bytes at 4 per texel give 64. 0 means that
        // rows follow one another without a gap. It stays set in the driver, so each upload sends
        // it.
        m_gl.PixelStore(PixelStoreParameter.UnpackRowLength, rowBytes / texture.Format.BytesPerTexel());
        if (texture.IsArray)
            m_gl.TexSubImage3D(backing.Target, region.Mip, region.X, region.Y, region.Layer, (uint)region.Width, (uint)region.Height, 1, format.Pixels, format.Type, texels);
        else
            m_gl.TexSubImage2D(backing.Target, region.Mip, region.X, region.Y, (uint)region.Width, (uint)region.Height, format.Pixels, format.Type, texels);
    }

    void DeletePending()
    {
        var any = false;
        while (m_deleted.TryDequeue(out var resource))
        {
            // The context may have been replaced while this was waiting.
            if (!resource.IsAlive) continue;
            resource.Delete(m_gl);
            any = true;
        }
        if (any) m_state.Forget();
    }

    void CheckThread()
    {
        if (Environment.CurrentManagedThreadId != m_thread) throw new InvalidOperationException("Drawing belongs to the main thread.");
    }

    /// <summary>Some drivers accept everything and draw black.</summary>
    void CheckDrawing()
    {
        using var target = new RenderTarget(2, 2, 24);
        // 2 x 2 texels of 4 bytes; clearing to ones must make all of them 255.
        Span<byte> texels = stackalloc byte[16];
        BindFramebuffer(target, 0, 0);
        Clear(Vector4.One, ClearFlags.All, 1, 0);
        Read(target, new TextureRegion(0, 0, 2, 2), texels);
        if (texels.ContainsAnyExcept((byte)255)) throw new PlatformException($"The graphics driver \"{DeviceName}\" draws nothing. {SdlGraphicsContext.Remedy}");
    }

    (GL, GLState, GpuLimits) Connect()
    {
        var gl = GL.GetApi(m_context.GetProcAddress);
        var limits = new GpuLimits(gl.GetInteger(GetPName.MaxTextureSize), gl.GetInteger(GetPName.MaxArrayTextureLayers),
            gl.GetInteger(GetPName.MaxTextureImageUnits), gl.GetInteger(GetPName.MaxVertexAttribs));
        // The default of 4 expects each row to start at a multiple of 4 bytes; rows of 3 one-byte
        // texels would be read wrongly.
        gl.PixelStore(PixelStoreParameter.UnpackAlignment, 1);
        gl.PixelStore(PixelStoreParameter.PackAlignment, 1);
        return (gl, new GLState(gl, limits.MaxTextureUnits), limits);
    }
}
