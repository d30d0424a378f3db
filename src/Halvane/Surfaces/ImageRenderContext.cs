using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>
/// Runs chains of passes that each make a picture from another with the caller's material: <see cref="Begin"/>, <see cref="Draw"/> for each
/// pass, then <see cref="Execute"/>. A chain that is recorded alike in each frame keeps its render targets.
/// </summary>
public sealed class ImageRenderContext : IDisposable
{
    const int BytesPerPixel = 4;

    static readonly int sourceId = Shader.Id("_ImageSource"), planeToUvId = Shader.Id("_ImagePlaneToUv");
    static readonly int sourceUvRectId = Shader.Id("_ImageSourceUvRect"), outputBoundsId = Shader.Id("_ImageOutputBounds");

    readonly CommandList commands = new("Image processing");
    readonly Dictionary<object, SurfaceGroup> groups = new(ReferenceEqualityComparer.Instance);
    readonly Mesh quad = new("Image processing quad") { HideFlags = HideFlags.HiddenAndNotSaved };

    /// <summary>Null outside a sequence.</summary>
    SurfaceGroup? group;

    int cursor;

    sealed class SurfaceGroup : IDisposable
    {
        public Dictionary<int, RenderSurface> Surfaces { get; } = [];

        // In this sequence.
        public HashSet<int> Recorded { get; } = [];
        public bool Used { get; set; }

        public void Dispose()
        {
            foreach (var surface in Surfaces.Values) surface.Dispose();
        }
    }

    public ImageRenderContext()
    {
        var unit = new Rect(0, 0, 1, 1);
        var builder = new MeshBuilder();
        builder.AddQuad(unit, unit, new(255, 255, 255));
        builder.Fill(quad);
    }

    /// <summary>Since the last <see cref="Begin"/>.</summary>
    public int PassCount { get; private set; }

    /// <summary>About how much of the graphics card's memory the pictures take.</summary>
    public long AllocatedBytes =>
        groups.Values.SelectMany(one => one.Surfaces.Values).Sum(surface => (long)surface.Layout.Capacity.X * surface.Layout.Capacity.Y * BytesPerPixel);

    SurfaceGroup Current => group ?? throw new InvalidOperationException("Image passes must be recorded between Begin and Execute.");

    /// <summary>Starts a sequence, in a group that is the context's own. One that was not executed is dropped.</summary>
    public void Begin()
    {
        commands.Clear();
        PassCount = 0;
        foreach (var one in groups.Values)
        {
            one.Used = false;
            one.Recorded.Clear();
        }
        Enter(this);
    }

    /// <summary>
    /// The passes that follow have the pictures that this very object's had last time. A group that a sequence leaves out loses them.
    /// </summary>
    public void BeginGroup(object identity)
    {
        _ = Current;
        ArgumentNullException.ThrowIfNull(identity);
        Enter(identity);
    }

    /// <summary>The first of so many slots: passes that are sometimes left out don't shift the pictures of those after them.</summary>
    public int Reserve(int count)
    {
        _ = Current;
        ArgumentOutOfRangeException.ThrowIfNegative(count);
        cursor = checked(cursor + count);
        return cursor - count;
    }

    /// <summary>
    /// Records a pass over the unit square, which stands for the layout's bounds. The result is good until its slot needs another size or
    /// its group is gone.
    /// </summary>
    /// <param name="source">Reaches the shader as _ImageSource, _ImagePlaneToUv and _ImageSourceUvRect.</param>
    /// <param name="layout">Of the result. Its bounds reach the shader as _ImageOutputBounds.</param>
    /// <param name="material">What the pass computes.</param>
    /// <param name="properties">Gets those four values, and is copied as it is then.</param>
    /// <param name="pass">Of the material's shader.</param>
    /// <param name="slot">A reserved one, or -1 for the next.</param>
    public ImageFrame Draw(in ImageFrame source, in RasterLayout layout, Material material, PropertyBlock properties, int pass = 0, int slot = -1)
    {
        var current = Current;
        if (!EngineObject.Exists(source.Texture))
            throw new ArgumentException("An image pass requires a populated source image.", nameof(source));
        ArgumentNullException.ThrowIfNull(material);
        ArgumentNullException.ThrowIfNull(properties);
        if (slot == -1) slot = Reserve(1);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)slot, (uint)cursor, nameof(slot));
        if (!current.Recorded.Add(slot)) throw new InvalidOperationException("An image pass slot cannot be written twice in one sequence.");

        var surface = CollectionsMarshal.GetValueRefOrAddDefault(current.Surfaces, slot, out _) ??=
            new("Image processing surface", depth: 0);
        surface.Ensure(layout);
        PassCount++;

        var (used, bounds) = (source.Layout.UvRect, layout.Bounds);
        properties.SetTexture(sourceId, source.Texture);
        properties.SetMatrix(planeToUvId, source.PlaneToTexture);
        properties.SetVector(sourceUvRectId, new(used.XMin, used.YMin, used.XMax, used.YMax));
        properties.SetVector(outputBoundsId, new(bounds.X, bounds.Y, bounds.Width, bounds.Height));
        surface.BeginPass(commands, Matrix4x4.CreateOrthographicOffCenter(0, 1, 0, 1, -1, 1));
        commands.Draw(quad, Matrix4x4.Identity, material, pass: pass, properties: properties);
        commands.DisableScissor();
        return new(surface);
    }

    public void Execute()
    {
        _ = Current;
        group = null;
        RenderSurface.Execute(commands);
        foreach (var (identity, one) in groups)
        {
            if (one.Used) continue;
            one.Dispose();
            groups.Remove(identity);
        }
    }

    public void Dispose()
    {
        group = null;
        foreach (var one in groups.Values) one.Dispose();
        groups.Clear();
        commands.Clear();
        quad.Dispose();
    }

    void Enter(object identity)
    {
        var entered = CollectionsMarshal.GetValueRefOrAddDefault(groups, identity, out _) ??= new();
        if (entered.Used) throw new InvalidOperationException("An image pass group cannot be recorded twice in one sequence.");
        (group, cursor, entered.Used) = (entered, 0, true);
    }
}
