using System.Reflection;

namespace Halvane;

/// <summary>
/// The rule for the elements of a member list: values as <see cref="AdaptiveStateCollectionElement{T}"/> keeps them, state objects together
/// with their own state, unless the kind of list counts them by identity alone.
/// </summary>
readonly struct StateElement<T, TStorage> : IStateCollectionElementSnapshot<T, StateElement<T, TStorage>.Record>
{
    static readonly bool byIdentity = typeof(TStorage).GetCustomAttribute<StateCollectionElementReferenceAttribute>() is not null;

    public void Capture(T value, out Record snapshot) =>
        snapshot = new(StateValue.Capture(value), StateObjectSnapshot.OfItem(byIdentity ? null : value as ICopyableStateObject));

    public void CopySnapshot(in Record source, out Record destination) => destination = source;

    public bool StateEquals(T value, in Record snapshot)
    {
        Capture(value, out var current);
        return SnapshotEquals(in snapshot, in current);
    }

    /// <summary>
    /// An item of which the previous snapshot keeps no state here is the same if it is the same object. One of which only the current snapshot keeps none
    /// counts as changed: its state lies where it may not be compared.
    /// </summary>
    public bool SnapshotEquals(in Record previous, in Record current) =>
        ValuesEqual(previous.Value, current.Value) && (previous.State.Value is null || previous.State.StateEquals(in current.State));

    public bool SnapshotValuesEqual(in Record previous, in Record current) => ValuesEqual(previous.Value, current.Value);

    public T Restore(in Record snapshot)
    {
        snapshot.State.Restore();
        return StateValue.Capture(snapshot.Value);
    }

    public T SnapshotValue(in Record snapshot) => snapshot.Value;

    public bool ValuesEqual(T previous, T current) => StateValue.Same(previous, current);

    internal readonly struct Record(T value, StateObjectSnapshot state)
    {
        public readonly T Value = value;
        public readonly StateObjectSnapshot State = state;
    }
}
