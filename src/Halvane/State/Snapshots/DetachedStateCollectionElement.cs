namespace Halvane;

/// <summary>For value types that can copy themselves with all their storage.</summary>
public readonly struct DetachedStateCollectionElement<T> : IStateCollectionElementSnapshot<T> where T : struct, IStateSnapshot<T>
{
    public T Capture(T value) => value.CaptureStateSnapshot();
    public bool StateEquals(T value, in T snapshot) => value.StateEquals(in snapshot);
    public bool ValuesEqual(T previous, T current) => current.StateEquals(in previous);
}
