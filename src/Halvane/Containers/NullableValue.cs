namespace Halvane;

/// <summary>Whether a type has a null, settled once for each type.</summary>
public static class NullableValue<T>
{
    public static readonly bool Exists = default(T) is null;
}
