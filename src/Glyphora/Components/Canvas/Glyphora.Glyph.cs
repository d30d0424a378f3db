/*
 * Moves, turns and scales one glyph's quad in place by building a 2D matrix and running its four
 * consecutive vertices through one shared helper.
 */
using System.Numerics;

namespace Halvane;

partial class Glyphora
{
    /// <summary>Moves the four vertices of a glyph's quad within their plane.</summary>
    public static class Glyph
    {
        /// <summary>
        /// Halfway between the opposite corners first and first + 2: (0, 0) and (4, 2) give (2, 1).
        /// </summary>
        public static Vector2 Center(ReadOnlySpan<Vector3> vertices, int first) => ((vertices[first] + vertices[first + 2]) / 2).AsVector2();

        public static void Offset(Span<Vector3> vertices, int first, float dx, float dy) => Transform(vertices, first, Matrix3x2.CreateTranslation(dx, dy));

        /// <summary>Against the clock.</summary>
        public static void Rotate(Span<Vector3> vertices, int first, float pivotX, float pivotY, float radians) =>
            Transform(vertices, first, Matrix3x2.CreateRotation(radians, new(pivotX, pivotY)));

        public static void Scale(Span<Vector3> vertices, int first, float pivotX, float pivotY, float scaleX, float scaleY) =>
            Transform(vertices, first, Matrix3x2.CreateScale(scaleX, scaleY, new(pivotX, pivotY)));

        static void Transform(Span<Vector3> vertices, int first, in Matrix3x2 matrix)
        {
            // Slice throws unless four vertices remain from first on; Z is carried over, so depth
            // stays as it was.
            foreach (ref var vertex in vertices.Slice(first, 4)) vertex = new(Vector2.Transform(vertex.AsVector2(), matrix), vertex.Z);
        }
    }
}
