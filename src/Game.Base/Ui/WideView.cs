using System.Numerics;
using Zarnock.Engine.UI;

namespace Zarnock.Game.Ui;

/// <summary>
/// Lets the picture beside it fill a window that is larger than the canvas: what lies on its edges is drawn out as far as the window goes, but
/// for the sides on which something else follows.
/// </summary>
sealed class WideView(bool isOpenLeft = true, bool isOpenRight = true) : UiComponent, IMeshModifier
{
    public void ModifyMesh(MeshBuilder mesh)
    {
        var area = Rect.Rect;
        if (isOpenLeft) DrawOut(mesh, place => place.X <= area.XMin, new(-WindowGround.Everywhere, 0, 0));
        if (isOpenRight) DrawOut(mesh, place => place.X >= area.XMax, new(WindowGround.Everywhere, 0, 0));
        DrawOut(mesh, place => place.Y >= area.YMax, new(0, WindowGround.Everywhere, 0));
        DrawOut(mesh, place => place.Y <= area.YMin, new(0, -WindowGround.Everywhere, 0));
    }

    protected override void OnEnabled() => Node.GetComponent<Graphic>()!.IsWide = true;

    /// <summary>Adds a copy of each line on one edge, so far away, and fills the way there with what the line shows.</summary>
    static void DrawOut(MeshBuilder mesh, Func<Vector3, bool> isOnEdge, Vector3 way)
    {
        for (int i = 0, count = mesh.IndexCount; i < count; i++)
        {
            var (start, end) = (mesh.Vertices[(int)mesh.Indices[i]], mesh.Vertices[(int)mesh.Indices[i % 3 == 2 ? i - 2 : i + 1]]);
            if (!isOnEdge(start.Position) || !isOnEdge(end.Position)) continue;
            mesh.AddVertex(start);
            mesh.AddVertex(end);
            mesh.AddVertex(end with { Position = end.Position + way });
            mesh.AddVertex(start with { Position = start.Position + way });
            mesh.AddQuad();
        }
    }
}
