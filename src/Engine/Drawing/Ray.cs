using System.Numerics;

namespace Zarnock.Engine.Drawing;

public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    public Vector3 At(float distance) => Origin + Direction * distance;

    public bool Hits(Bounds box) => Hits(box, out var distance) && distance.Leaves >= 0;

    /// <summary>Whether its line goes through a box, and between which distances: those behind the origin are negative.</summary>
    public bool Hits(Bounds box, out (float Enters, float Leaves) distance)
    {
        // Where it enters and leaves the space between each pair of sides. One that runs along a side gives no number, and those are passed over.
        var (low, high) = ((box.Min - Origin) / Direction, (box.Max - Origin) / Direction);
        var (enters, leaves) = (Vector3.Min(low, high), Vector3.Max(low, high));
        distance = (float.MaxNumber(float.MaxNumber(enters.X, enters.Y), enters.Z), float.MinNumber(float.MinNumber(leaves.X, leaves.Y), leaves.Z));
        return distance.Enters <= distance.Leaves;
    }
}
