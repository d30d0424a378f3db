using System.Runtime.CompilerServices;

namespace Halvane;

/// <summary>Compares by identity, whatever equality the objects define themselves.</summary>
public sealed class ReferenceIdentityComparer<T> : IEqualityComparer<T> where T : class
{
    public static readonly ReferenceIdentityComparer<T> Instance = new();

    public bool Equals(T? x, T? y) => ReferenceEquals(x, y);

    public int GetHashCode(T value) => RuntimeHelpers.GetHashCode(value);
}
