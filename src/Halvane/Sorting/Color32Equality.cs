using System.Runtime.CompilerServices;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Compares the four bytes of a colour at once.</summary>
sealed class Color32Equality : IEqualityComparer<Color32>
{
    internal static readonly Color32Equality Instance = new();

    public bool Equals(Color32 left, Color32 right) => GetHashCode(left) == GetHashCode(right);

    public int GetHashCode(Color32 value) => Unsafe.BitCast<Color32, int>(value);
}
