/*
 * Keeps a mesh copy of one batched source, so that a world capture can measure it and draw it into
 * a picture. Creating the object suppresses the source in the batcher until Dispose. Snapshot
 * brings the copy up to date through Receive, which fills one Part for each segment it is given.
 * Bounds and Record read those parts without refreshing them, so Snapshot has to come first.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.Drawing;
using Zarnock.Engine.Scenes;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>A capture's copy of what a source gave to the batcher. As long as there is one, the batcher doesn't draw the source.</summary>
sealed class WorldCaptureSource : IDisposable
{
    /// <summary>
    /// Scratch shared by the parts of all sources. Update clears it, fills it and copies it into
    /// the mesh before returning, so nothing may be kept here between calls.
    /// </summary>
    static readonly MeshBuilder builder = new();

    readonly WorldBatcher batcher;
    readonly IDisposable suppression;
    readonly Action<BatchSegment> receive;
    readonly List<Part> parts = [];
    ulong? revision;
    float opacity = 1;
    /// <summary>
    /// Parts below this index belong to the current snapshot; those from it on are leftovers for
    /// DropUnused.
    /// </summary>
    int count;

    public WorldCaptureSource(WorldBatcher batcher, IWorldBatchSource source)
    {
        suppression = batcher.Suppress(source);
        (this.batcher, Source, Component, receive) = (batcher, source, (Component)source, Receive);
    }

    public IWorldBatchSource Source { get; }
    public Component Component { get; }

    /// <summary>The last collection that found the source.</summary>
    public int MembershipRevision { get; set; }

    public bool HasContent => count > 0 && !Source.RenderSuppressed;

    /// <summary>
    /// Copies again only when the geometry revision or the clamped opacity has changed, so a second
    /// call in the same frame usually costs little. With a null revision nothing is visited, the
    /// count stays 0 and the old parts are dropped.
    /// </summary>
    public void Snapshot()
    {
        var now = (batcher.GeometryRevision(Source), Source.Opacity > 0 ? Math.Min(Source.Opacity, 1) : 0);
        if (now == (revision, opacity)) return;
        ((revision, opacity), count) = (now, 0);
        if (revision is not null) batcher.VisitGeometry(Source, receive);
        DropUnused();
    }

    public Rect Bounds(in Matrix4x4 worldToPlane)
    {
        var toPlane = Component.Node.LocalToWorld * worldToPlane;
        var bounds = default(Rect);
        foreach (var part in parts)
        {
            // The shadow of a box on the plane reaches as far as those of its three axes together.
            var box = part.Mesh.Bounds;
            // A box of size (2, 4, 0) turned a quarter about Z has the X row (0, 1, 0) and the Y
            // row (-1, 0, 0), which gives a size of (4, 2).
            var size = Vector4.Abs(toPlane.X) * box.Size.X + Vector4.Abs(toPlane.Y) * box.Size.Y + Vector4.Abs(toPlane.Z) * box.Size.Z;
            var centre = Vector3.Transform(box.Center, toPlane).AsVector2();
            bounds = ImageBounds.Union(bounds, new(centre - size.AsVector2() / 2, size.AsVector2()));
        }
        return bounds;
    }

    public void Record(CommandList commands, in Matrix4x4 worldToPlane)
    {
        if (!HasContent) return;
        foreach (var part in parts) part.Record(commands, Component.Node.LocalToWorld * worldToPlane);
    }

    public void Dispose()
    {
        suppression.Dispose();
        // At 0 all parts count as unused, so their meshes and materials are let go.
        count = 0;
        DropUnused();
    }

    void Receive(BatchSegment segment)
    {
        // A part left from the snapshot before is filled again with its mesh; a new one is made
        // only when the segments outnumber the parts.
        if (count == parts.Count) parts.Add(new());
        parts[count++].Update(segment, opacity);
    }

    void DropUnused()
    {
        for (var i = count; i < parts.Count; i++) parts[i].Dispose();
        parts.RemoveRange(count, parts.Count - count);
    }

    sealed class Part : IDisposable
    {
        /// <summary>No mask of the world is in a capture.</summary>
        const int AllStencilBits = 255;

        Material material = null!;
        MaterialCloneRef<CanvasCaptureMaterialKey> captureMaterial;
        Shader? captureShader;
        int capturePass;

        public Mesh Mesh { get; } = new("World capture geometry") { HideFlags = HideFlags.HiddenAndNotSaved };

        public void Update(in BatchSegment segment, float opacity)
        {
            material = segment.material!;
            builder.Clear();
            for (var i = segment.vertexOffset; i < segment.vertexOffset + segment.vertexCount; i++)
            {
                var color = segment.colors?[i] ?? new(255, 255, 255);
                // Opacity is baked into the alpha, which is why Snapshot compares it too. Adding
                // 0.5 rounds: 255 at an opacity of 0.5 becomes 128.
                builder.AddVertex(new UiVertex(segment.vertices![i], color with { A = (byte)(color.A * opacity + 0.5f) })
                {
                    Uv0 = segment.uvs0?[i] ?? default,
                    Uv1 = segment.uvs1?[i] ?? default,
                    Uv2 = segment.uvs2?[i] ?? default,
                    Uv3 = segment.uvs3?[i] ?? default,
                    Tangent = segment.tangents?[i] ?? default,
                });
            }
            // Passed on unchanged while the vertices are added from 0, so indices must count from
            // the segment's first vertex.
            var indices = segment.triangles.AsSpan(segment.triangleOffset, segment.triangleCount);
            for (var i = 0; i + 2 < indices.Length; i += 3) builder.AddTriangle(indices[i], indices[i + 1], indices[i + 2]);
            builder.Fill(Mesh);
        }

        public void Record(CommandList commands, in Matrix4x4 toPlane)
        {
            if (captureMaterial.Bind(CanvasCaptureMaterialPool.Instance, new(material, AllStencilBits), material) is not { } clone) return;
            // The pass is looked up only when the shader changes. A failed lookup leaves
            // captureShader null, so the next call looks and throws again instead of drawing with
            // a negative pass.
            if (clone.Shader != captureShader)
            {
                capturePass = clone.Shader.Name == HalvaneCore.Shaders.Ui ? 0 : clone.Shader.FindPass("HalvaneCapture");
                captureShader = capturePass >= 0 ? clone.Shader : null;
                if (captureShader is null)
                    throw new NotSupportedException($"World material '{material.Name}' requires a HalvaneCapture pass that outputs premultiplied surface color before lighting.");
            }
            commands.Draw(Mesh, toPlane, clone, pass: capturePass);
        }

        public void Dispose()
        {
            captureMaterial.Release();
            Mesh.Dispose();
        }
    }
}
