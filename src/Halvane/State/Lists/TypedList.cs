namespace Halvane;

/// <summary>A publishing list whose items are stored with their own types, so that derived ones survive.</summary>
[StateCollectionElementReference]
public sealed class TypedList<T> : SerializableList<T>
{
    public TypedList() { }
    public TypedList(T[] initialItems) : base(initialItems) { }

    private protected override SerializableList<T> CreateEmpty() => new TypedList<T>();
}
