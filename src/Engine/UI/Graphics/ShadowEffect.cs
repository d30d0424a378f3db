using System.Numerics;

namespace Zarnock.Engine.UI;

/// <summary>Draws the graphic beside it once more in one colour, a little aside and behind.</summary>
public sealed class ShadowEffect : UiComponent, IMeshModifier
{
    Color m_color = new(0, 0, 0, 0.5f);
    Vector2 m_distance = new(1, -1);

    public Color Color { get => m_color; set => Change(ref m_color, value); }
    public Vector2 Distance { get => m_distance; set => Change(ref m_distance, value); }

    public void ModifyMesh(MeshBuilder mesh)
    {
        var (vertices, indices) = (mesh.VertexCount, mesh.IndexCount);
        // The copies go to the end, and the triangles that show them to the front.
        for (var i = 0; i < vertices; i++) mesh.AddVertex(mesh.Vertices[i]);
        for (var i = 0; i < indices; i += 3)
            mesh.AddTriangle((int)mesh.Indices[i] + vertices, (int)mesh.Indices[i + 1] + vertices, (int)mesh.Indices[i + 2] + vertices);
        mesh.MoveToFront(indices);
        foreach (ref var vertex in mesh.Vertices[vertices..])
        {
            vertex.Position += new Vector3(m_distance, 0);
            vertex.Color = (Color32)m_color.WithAlpha(m_color.A * vertex.Color.A / 255f);
        }
    }

    protected override void OnEnabled() => Refresh();
    protected override void OnDisabled() => Refresh();

    void Change<T>(ref T field, T value)
    {
        field = value;
        Refresh();
    }

    void Refresh()
    {
        if (IsAttached) Node.GetComponent<Graphic>()?.SetVerticesDirty();
    }
}
