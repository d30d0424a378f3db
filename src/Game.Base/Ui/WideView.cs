using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>Lets the picture beside it go on where a window is wider than the canvas: as its own mirror image, and that one's, in turn.</summary>
sealed class WideView : UiComponent, IMeshModifier
{
    /// <summary>On each side. They are enough for a screen three times as wide as it is high.</summary>
    const int Repeats = 3;

    public void ModifyMesh(MeshBuilder mesh)
    {
        var (vertices, indices, area) = (mesh.VertexCount, mesh.IndexCount, Rect.Rect);
        for (var i = -Repeats; i <= Repeats; i++)
        {
            if (i == 0) continue;
            var first = mesh.VertexCount;
            for (var n = 0; n < vertices; n++)
            {
                var vertex = mesh.Vertices[n];
                var x = i % 2 == 0 ? vertex.Position.X : 2 * area.Center.X - vertex.Position.X;
                vertex.Position = vertex.Position with { X = x + i * area.Width };
                mesh.AddVertex(vertex);
            }
            for (var n = 0; n < indices; n += 3)
                mesh.AddTriangle(first + (int)mesh.Indices[n], first + (int)mesh.Indices[n + 1], first + (int)mesh.Indices[n + 2]);
        }
    }

    protected override void OnEnabled() => Node.GetComponent<Graphic>()!.IsWide = true;
}
