namespace Halvane;

/// <summary>Detached copies of value types that can make them, everything else as itself: for elements whose type is a type parameter.</summary>
public readonly struct AdaptiveStateCollectionElement<T> : IStateCollectionElementSnapshot<T>
{
    public T Capture(T value) => StateValue.Capture(value);
    public bool StateEquals(T value, in T snapshot) => StateValue.Same(snapshot, value);
    public bool ValuesEqual(T previous, T current) => StateValue.Same(previous, current);
}
