using System.Numerics;

namespace Halvane;

/// <summary>Something that swings along a text.</summary>
/// <param name="Amplitude">How far, in whatever the modifier counts in.</param>
/// <param name="Frequency">How far the swing gets in a second.</param>
/// <param name="Spread">How far each character is ahead of the one before it; with 0 all move together.</param>
public readonly record struct Oscillation<T>(T Amplitude, float Frequency, float Spread)
{
    public float At(float phase, int cluster) => Frequency * phase + Spread * cluster;
}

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
