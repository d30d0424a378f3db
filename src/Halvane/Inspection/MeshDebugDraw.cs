/*
 * Turns lines and boxes in the world into coloured quads of a mesh. Corners are first brought into
 * the overlay's space, where their depth is dropped; an outlined box becomes four lines.
 */
using System.Numerics;
using Zarnock.Engine;
using Zarnock.Engine.UI;

namespace Halvane;

/// <summary>Draws into the mesh of a graphic that lies over what is inspected.</summary>
/// <param name="mesh">Gets the triangles.</param>
/// <param name="overlay">The graphic's rectangle.</param>
public sealed class MeshDebugDraw(MeshBuilder mesh, UiRect overlay) : IDebugDraw
{
    /// <summary>
    /// In units of the overlay, since lines are widened after the conversion.
    /// </summary>
    const float OutlineThickness = 2;

    public void Line(Vector3 a, Vector3 b, Color color, float thickness)
    {
        var (from, to) = (Local(a), Local(b));
        // Tested after flattening, because points that differ only in depth coincide here, and
        // normalizing a zero vector gives NaN.
        if (from == to) return;
        var along = Vector2.Normalize(to - from);
        // Half the thickness to each side: from (0, 0) to (10, 0) with thickness 2, side is (0, 1)
        // and the quad spans y from -1 to 1.
        var side = new Vector2(-along.Y, along.X) * thickness / 2;
        Quad(from - side, to - side, to + side, from + side, color);
    }

    public void Box(Vector3 bottomLeft, Vector3 bottomRight, Vector3 topRight, Vector3 topLeft, Color color, bool filled)
    {
        if (filled)
        {
            Quad(Local(bottomLeft), Local(bottomRight), Local(topRight), Local(topLeft), color);
            return;
        }
        Line(bottomLeft, bottomRight, color, OutlineThickness);
        Line(bottomRight, topRight, color, OutlineThickness);
        Line(topRight, topLeft, color, OutlineThickness);
        Line(topLeft, bottomLeft, color, OutlineThickness);
    }

    Vector2 Local(Vector3 world)
    {
        var local = overlay.Node.InverseTransformPoint(world);
        return new(local.X, local.Y);
    }

    void Quad(Vector2 a, Vector2 b, Vector2 c, Vector2 d, Color color)
    {
        foreach (var corner in (ReadOnlySpan<Vector2>)[a, b, c, d]) mesh.AddVertex(corner, (Color32)color);
        mesh.AddQuad();
    }
}
