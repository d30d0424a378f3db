using System.Numerics;

namespace Halvane;

/// <summary>Compares float vectors with ==, to which NaN differs from NaN; their own Equals calls the two equal.</summary>
sealed class VectorEquality : IEqualityComparer<Vector2>, IEqualityComparer<Vector3>, IEqualityComparer<Vector4>
{
    internal static readonly VectorEquality Instance = new();

    public bool Equals(Vector2 left, Vector2 right) => left == right;
    public bool Equals(Vector3 left, Vector3 right) => left == right;
    public bool Equals(Vector4 left, Vector4 right) => left == right;

    public int GetHashCode(Vector2 value) => value.GetHashCode();
    public int GetHashCode(Vector3 value) => value.GetHashCode();
    public int GetHashCode(Vector4 value) => value.GetHashCode();
}
