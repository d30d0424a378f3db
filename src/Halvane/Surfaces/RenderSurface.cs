using System.Numerics;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Holds a render target from the pool for as long as layouts fit it. It can be used again after it was disposed.</summary>
/// <param name="name">Of the target.</param>
/// <param name="depth">Bits of the depth buffer: 0, 16, or 24 with a stencil buffer.</param>
public sealed class RenderSurface(string name, int depth) : IDisposable
{
    readonly int depth = depth is 0 or 16 or 24 ? depth : throw new ArgumentOutOfRangeException(nameof(depth));

    public RenderTarget? Texture { get; private set; }
    public RasterLayout Layout { get; set; }

    public void Ensure(in RasterLayout layout)
    {
        if (!layout.IsPopulated) throw new ArgumentException("A surface requires a populated raster layout.", nameof(layout));
        var (width, height) = (layout.Capacity.X, layout.Capacity.Y);
        if (Texture is not { IsDestroyed: false } || Texture.Width != width || Texture.Height != height)
        {
            Dispose();
            Texture = RenderTargetPool.Shared.Rent(width, height, depth, name);
        }
        if (!Texture.IsCreated && !Texture.Create())
        {
            Dispose();
            throw new InvalidOperationException($"Surface '{name}' could not create its {width} by {height} GPU allocation.");
        }
        Layout = layout;
    }

    /// <summary>
    /// Clears the surface and leads the draws that follow into it, inside its border. The caller switches the scissor off after them.
    /// </summary>
    public void BeginPass(CommandList commands, in Matrix4x4 projection)
    {
        var target = Texture ?? throw new InvalidOperationException($"Surface '{name}' has no layout to draw in.");
        commands.SetTarget(target, discard: true);
        commands.Clear(color: default, ClearFlags.All);
        commands.SetViewport(Layout.Viewport);
        commands.SetScissor(Layout.ContentViewport);
        commands.SetViewProjection(Matrix4x4.Identity, projection);
    }

    /// <summary>Runs passes at once. What a list sets ends with it.</summary>
    public static void Execute(CommandList commands) => Gpu.Current.Execute(commands);

    public void Dispose()
    {
        if (Texture is not null) RenderTargetPool.Shared.Return(Texture);
        (Texture, Layout) = (null, default);
    }
}
