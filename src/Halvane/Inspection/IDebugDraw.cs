using System.Numerics;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Draws lines and boxes that are given in the world.</summary>
public interface IDebugDraw
{
    void Line(Vector3 a, Vector3 b, Color color, float thickness);

    /// <summary>The corners from the bottom left one on, counterclockwise.</summary>
    void Box(Vector3 bottomLeft, Vector3 bottomRight, Vector3 topRight, Vector3 topLeft, Color color, bool filled);
}
