/*
 * Gathers quads and draws them together to copy squares into a texture array's layers. Add appends
 * a quad to the vertex and index lists, Copy makes a submesh of the quads since the last Copy and
 * records its draw, and Run fills the mesh and executes the commands. Run comes last, because the
 * recorded draws refer to mesh data that only it supplies.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Halvane;

/// <summary>Copies squares between the layers of two texture arrays, all of them in one run. Places and sizes are shares of a layer.</summary>
sealed class AtlasBlit : IDisposable
{
    static readonly VertexLayout layout = new(new VertexElement(VertexAttribute.Position, 3), new VertexElement(VertexAttribute.Uv0, 2));

    readonly CommandList commands = new("Atlas copy");
    readonly PropertyBlock properties = new();
    readonly Mesh mesh = new("Atlas copy");
    readonly List<Vertex> vertices = [];
    readonly List<uint> indices = [];
    readonly List<SubMesh> draws = [];

    public AtlasBlit(Texture source)
    {
        properties.SetTexture(GpuAtlasShared.BlitSourceId, source);
        // Maps 0 to 1 onto the whole target layer, so that shares of a layer serve as positions.
        commands.SetViewProjection(Matrix4x4.Identity, Matrix4x4.CreateOrthographicOffCenter(0, 1, 0, 1, -1, 1));
    }

    readonly record struct Vertex(Vector3 Position, Vector2 Uv);

    public void Add(Vector2 from, Vector2 to, float size)
    {
        // Read before the corners go in: the second quad starts at 4 and gets the indices 4, 5, 6,
        // 6, 7, 4.
        var first = (uint)vertices.Count;
        foreach (var corner in (ReadOnlySpan<Vector2>)[new(0, 0), new(size, 0), new(size, size), new(0, size)])
            vertices.Add(new(new Vector3(to + corner, 0), from + corner));
        indices.AddRange([first, first + 1, first + 2, first + 2, first + 3, first]);
    }

    /// <summary>Copies what was added since the last call.</summary>
    public void Copy(int fromLayer, RenderTarget to, int toLayer, int mip = 0)
    {
        // Two quads and a Copy take indices 0 to 11; one more quad and a Copy start at 12 and take
        // 6.
        var start = draws.Count == 0 ? 0 : draws[^1].FirstIndex + draws[^1].IndexCount;
        properties.SetFloat(GpuAtlasShared.BlitSliceId, fromLayer);
        properties.SetFloat(GpuAtlasShared.BlitLodId, mip);
        commands.SetTarget(to, toLayer, mip);
        commands.Draw(mesh, Matrix4x4.Identity, GpuAtlasShared.AtlasBlitMaterial, subMesh: draws.Count, properties: properties);
        draws.Add(new SubMesh(start, indices.Count - start));
    }

    public void Run()
    {
        mesh.SetVertexCount(vertices.Count, layout);
        mesh.SetVertices<Vertex>(CollectionsMarshal.AsSpan(vertices));
        mesh.SetIndexCount(indices.Count, use32Bits: true);
        mesh.SetIndices(CollectionsMarshal.AsSpan(indices));
        mesh.SetSubMeshes(CollectionsMarshal.AsSpan(draws));
        Gpu.Current.Execute(commands);
    }

    public void Dispose() => mesh.Dispose();
}
