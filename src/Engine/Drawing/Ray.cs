using System.Numerics;

namespace Zarnock.Engine.Drawing;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    public bool Hits(Bounds box)
    {
        // Where it enters and leaves the space between each pair of sides. One that runs along a side gives no number, and those are passed over.
        var (low, high) = ((box.Min - Origin) / Direction, (box.Max - Origin) / Direction);
        var (enters, leaves) = (Vector3.Min(low, high), Vector3.Max(low, high));
        return float.MaxNumber(float.MaxNumber(enters.X, enters.Y), float.MaxNumber(enters.Z, 0)) <= float.MinNumber(float.MinNumber(leaves.X, leaves.Y), leaves.Z);
    }
}
