/*
 * Collects vertices and triangles in growing arrays and writes them into a Mesh. Callers add
 * vertices first and then join their numbers into triangles; Clear resets only the counts, so the
 * arrays are used again. Fill looks through the vertices to choose a layout, copies them whole or
 * through Pack, and has FillIndices rewrite the indices only when the count, the layout or
 * HasSameIndices shows a change. Append goes the other way and reads a mesh into full vertices.
 * These byte copies rely on UiVertex and s_full agreeing in order and size.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using Zarnock.Engine.Drawing;

namespace Zarnock.Engine.UI;

/// <summary>Vertices and triangles on their way into a mesh, which will hold only the attributes that any of the vertices uses.</summary>
public sealed class MeshBuilder
{
    /// <summary>Position, colour and uv0: what every vertex of a canvas has, at the start of a <see cref="UiVertex"/>.</summary>
    const int CommonSize = 32;

    /// <summary>All attributes, as a <see cref="UiVertex"/> lies in memory.</summary>
    static readonly VertexLayout s_full = new(
        new(VertexAttribute.Position, 3), new(VertexAttribute.Color, 4, IsBytes: true), new(VertexAttribute.Uv0, 4), new(VertexAttribute.Uv1, 4),
        new(VertexAttribute.Uv2, 4), new(VertexAttribute.Uv3, 4), new(VertexAttribute.Normal, 3), new(VertexAttribute.Tangent, 4));

    UiVertex[] m_vertices = new UiVertex[4];
    uint[] m_indices = new uint[6];

    public int VertexCount { get; private set; }
    public int IndexCount { get; private set; }

    /// <summary>
    /// A view into the present array. Once AddVertex has grown it, an older span still points to
    /// the array left behind, so take the span anew after adding.
    /// </summary>
    public Span<UiVertex> Vertices => m_vertices.AsSpan(0, VertexCount);
    public ReadOnlySpan<uint> Indices => m_indices.AsSpan(0, IndexCount);

    public void Clear() => VertexCount = IndexCount = 0;

    /// <returns>The vertex's number.</returns>
    public int AddVertex(in UiVertex vertex)
    {
        // A vertex passed by reference out of Vertices stays readable after the resize, because
        // the old array lives on while something refers to it.
        if (VertexCount == m_vertices.Length) Array.Resize(ref m_vertices, VertexCount * 2);
        m_vertices[VertexCount] = vertex;
        return VertexCount++;
    }

    public int AddVertex(Vector2 position, Color32 color, Vector2 uv = default) => AddVertex(new UiVertex(new(position, 0), color, uv));

    public void AddTriangle(int a, int b, int c)
    {
        // One doubling is enough for three more indices, as the array begins with six.
        if (IndexCount + 3 > m_indices.Length) Array.Resize(ref m_indices, m_indices.Length * 2);
        m_indices[IndexCount++] = (uint)a;
        m_indices[IndexCount++] = (uint)b;
        m_indices[IndexCount++] = (uint)c;
    }

    /// <summary>Joins the last four vertices, given in turn around the quad.</summary>
    public void AddQuad()
    {
        // Needs at least four vertices. With eight, first is 4 and the triangles are 4, 5, 6 and
        // 6, 7, 4.
        var first = VertexCount - 4;
        AddTriangle(first, first + 1, first + 2);
        AddTriangle(first + 2, first + 3, first);
    }

    /// <summary>A rectangle showing a rectangle of a texture.</summary>
    public void AddQuad(Rect area, Rect uv, Color32 color)
    {
        AddVertex(new(area.XMin, area.YMin), color, new(uv.XMin, uv.YMin));
        AddVertex(new(area.XMin, area.YMax), color, new(uv.XMin, uv.YMax));
        AddVertex(new(area.XMax, area.YMax), color, new(uv.XMax, uv.YMax));
        AddVertex(new(area.XMax, area.YMin), color, new(uv.XMax, uv.YMin));
        AddQuad();
    }

    /// <summary>Replaces the content of a mesh.</summary>
    /// <returns>False when only vertices have changed, and their number and layout are the same.</returns>
    public bool Fill(Mesh mesh)
    {
        var vertices = Vertices;
        var (uvs, isFull) = (0, false);
        foreach (ref readonly var vertex in vertices)
        {
            // One vertex with a value other than zero gives the attribute to the whole mesh: bits
            // 1, 2 and 4 stand for Uv1, Uv2 and Uv3. A normal or tangent brings in the full
            // layout, and then the bits no longer matter.
            if (vertex.Uv1 != default) uvs |= 1;
            if (vertex.Uv2 != default) uvs |= 2;
            if (vertex.Uv3 != default) uvs |= 4;
            isFull |= vertex.Normal != default || vertex.Tangent != default;
        }
        var layout = isFull ? s_full : VertexLayout.Canvas(uvs);
        // Has to be found before SetVertexCount, which gives the mesh the very count and layout
        // compared here.
        var isReshaped = mesh.VertexCount != vertices.Length || mesh.Layout != layout || !HasSameIndices(mesh);
        mesh.SetVertexCount(vertices.Length, layout);
        if (isFull) mesh.SetVertices<UiVertex>(vertices);
        else Pack(vertices, uvs, mesh.EditVertices(0, vertices.Length));
        mesh.RecalculateBounds();
        if (!isReshaped) return false;
        FillIndices(mesh);
        mesh.SetSubMesh(new SubMesh(0, IndexCount));
        return true;
    }

    /// <summary>Adds what a mesh holds, whatever its layout. Its first run of triangles counts.</summary>
    public void Append(Mesh mesh)
    {
        var first = VertexCount;
        // Starting from whole default vertices leaves attributes that the mesh lacks at zero and
        // the colour white, instead of values from before a Clear. They are all added before the
        // byte span is taken, since growing would replace the array under it.
        for (var i = 0; i < mesh.VertexCount; i++) AddVertex(new UiVertex(default, new Color32(255, 255, 255)));
        var layout = mesh.Layout;
        var added = MemoryMarshal.AsBytes(m_vertices.AsSpan(first, mesh.VertexCount));
        for (var e = 0; e < layout.Elements.Length; e++)
        {
            var element = layout.Elements[e];
            // The attribute's byte offset inside a UiVertex; First throws for an attribute that
            // s_full doesn't have.
            var target = s_full.Offset(s_full.Elements.IndexOf(s_full.Elements.First(f => f.Attribute == element.Attribute)));
            var source = mesh.GetVertices(element.Stream);
            var stride = layout.Stride(element.Stream);
            for (var i = 0; i < mesh.VertexCount; i++)
            {
                // An element shorter than its field fills only the beginning: a uv of two floats
                // copies 8 bytes and leaves the other two components zero. Float colours can't be
                // copied like this, because the field holds bytes.
                var value = source.Slice(i * stride + layout.Offset(e), element.Size);
                if (element is { Attribute: VertexAttribute.Color, IsBytes: false }) m_vertices[first + i].Color = (Color32)MemoryMarshal.Read<Color>(value);
                else value.CopyTo(added[(i * s_full.Stride() + target)..]);
            }
        }
        // The mesh counts from its own first vertex, so its indices move up by first. One or two
        // indices left over at the end are ignored.
        for (var i = 0; i + 2 < mesh.IndexCount; i += 3) AddTriangle(first + mesh.GetIndex(i), first + mesh.GetIndex(i + 1), first + mesh.GetIndex(i + 2));
    }

    /// <summary>
    /// Share 0 gives the values of a and 1 those of b. The new vertex goes to the end, and its
    /// number is returned.
    /// </summary>
    int AddBetween(uint a, uint b, float share)
    {
        var (from, to) = (m_vertices[a], m_vertices[b]);
        return AddVertex(new UiVertex
        {
            Position = Vector3.Lerp(from.Position, to.Position, share),
            Color = (Color32)Color.Lerp(from.Color, to.Color, share),
            Uv0 = Vector4.Lerp(from.Uv0, to.Uv0, share),
            Uv1 = Vector4.Lerp(from.Uv1, to.Uv1, share),
            Uv2 = Vector4.Lerp(from.Uv2, to.Uv2, share),
            Uv3 = Vector4.Lerp(from.Uv3, to.Uv3, share),
            Normal = Vector3.Lerp(from.Normal, to.Normal, share),
            Tangent = Vector4.Lerp(from.Tangent, to.Tangent, share),
        });
    }

    static void Pack(ReadOnlySpan<UiVertex> vertices, int uvs, Span<byte> target)
    {
        foreach (ref readonly var vertex in vertices)
        {
            // The first 32 bytes of the struct already have the packed form; the chosen uvs follow
            // in ascending order with 16 bytes each. With uvs = 2 a vertex takes 48 bytes.
            MemoryMarshal.AsBytes(new ReadOnlySpan<UiVertex>(in vertex))[..CommonSize].CopyTo(target);
            target = target[CommonSize..];
            if ((uvs & 1) != 0) Write(vertex.Uv1, ref target);
            if ((uvs & 2) != 0) Write(vertex.Uv2, ref target);
            if ((uvs & 4) != 0) Write(vertex.Uv3, ref target);
        }

        static void Write(in Vector4 value, ref Span<byte> target)
        {
            MemoryMarshal.Write(target, value);
            target = target[16..];
        }
    }

    bool HasSameIndices(Mesh mesh)
    {
        // A mesh with 32-bit indices counts as changed, so only 16-bit ones are compared below and
        // FillIndices chooses the width again.
        if (mesh.IndexCount != IndexCount || mesh.SubMeshCount != 1 || mesh.Has32BitIndices) return false;
        var indices = MemoryMarshal.Cast<byte, ushort>(mesh.GetIndices());
        for (var i = 0; i < IndexCount; i++)
            if (indices[i] != m_indices[i]) return false;
        return true;
    }

    void FillIndices(Mesh mesh)
    {
        // With 65535 vertices the highest index is 65534, which still fits into 16 bits.
        mesh.SetIndexCount(IndexCount, use32Bits: VertexCount > ushort.MaxValue);
        if (mesh.Has32BitIndices)
        {
            mesh.SetIndices(Indices);
            return;
        }
        // Indices are narrowed piece by piece in one stack buffer, without a heap array: 200 of
        // them go as 96, 96 and 8.
        Span<ushort> small = stackalloc ushort[96];
        for (var at = 0; at < IndexCount; at += small.Length)
        {
            var count = Math.Min(small.Length, IndexCount - at);
            for (var i = 0; i < count; i++) small[i] = (ushort)m_indices[at + i];
            mesh.SetIndices(small[..count], at);
        }
    }
}
