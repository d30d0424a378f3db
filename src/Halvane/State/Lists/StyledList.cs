namespace Halvane;

/// <summary>A publishing list whose items are stored as values of the declared type; assets among them as references.</summary>
public sealed class StyledList<T> : SerializableList<T>
{
    public StyledList() { }
    public StyledList(T[] initialItems) : base(initialItems) { }

    private protected override SerializableList<T> CreateEmpty() => new StyledList<T>();

    public int Length => items.Count;

    public T[] ToArray() => items.ToArray();
}
