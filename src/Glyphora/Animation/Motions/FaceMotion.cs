using System.Numerics;

namespace Halvane;

/// <summary>What can be done to the face that a generator is at.</summary>
static class FaceMotion
{
    extension(GlyphoraMeshGenerator generator)
    {
        public Vector2 FaceCenter => Glyphora.Glyph.Center(generator.Vertices, generator.faceBaseIdx);

        public void MoveFace(float dx, float dy) => generator.OffsetQuad(generator.faceBaseIdx, dx, dy);

        /// <summary>Anticlockwise.</summary>
        public void TurnFace(Vector2 pivot, float degrees) =>
            Glyphora.Glyph.Rotate(generator.Vertices, generator.faceBaseIdx, pivot.X, pivot.Y, float.DegreesToRadians(degrees));
    }
}
