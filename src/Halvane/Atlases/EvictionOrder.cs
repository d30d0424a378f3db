namespace Halvane;

/// <summary>Keys in the order in which they were last let go. Once it has grown it allocates nothing.</summary>
sealed class EvictionOrder
{
    readonly LinkedList<long> keys = new();
    readonly FastLongDictionary<LinkedListNode<long>> nodes = new();
    readonly Stack<LinkedListNode<long>> spareNodes = new();

    /// <summary>A key that is there already keeps its place.</summary>
    public void Add(long key)
    {
        if (nodes.ContainsKey(key)) return;
        if (spareNodes.TryPop(out var node)) node.Value = key;
        else node = new(key);
        keys.AddLast(node);
        nodes.AddOrUpdate(key, node);
    }

    public void Remove(long key)
    {
        if (!nodes.TryGetValue(key, out var node)) return;
        nodes.Remove(key);
        keys.Remove(node);
        spareNodes.Push(node);
    }

    public bool TryTakeOldest(out long key)
    {
        key = keys.First?.Value ?? 0;
        if (keys.First is null) return false;
        Remove(key);
        return true;
    }

    public void Clear()
    {
        while (TryTakeOldest(out _)) { }
    }
}
