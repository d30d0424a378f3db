/*
 * Keeps elements uncopied and compares them, live or recorded, by one equality.
 */
namespace Halvane;

/// <summary>The element is its own record.</summary>
public readonly struct IdentityStateCollectionElement<T> : IStateCollectionElementSnapshot<T>
{
    /// <summary>
    /// Later changes inside a referenced object show in its record too.
    /// </summary>
    public T Capture(T value) => value;
    public bool StateEquals(T value, in T snapshot) => StateEquality<T>.Same(value, snapshot);
    public bool ValuesEqual(T previous, T current) => StateEquality<T>.Same(previous, current);
}
