namespace Halvane;

/// <summary>
/// Keeps what the last pass over a text found out about its paragraphs, by a key over all that it depends on. A pass asks for its
/// paragraphs, adds the new ones and takes over the others; what it didn't take is given back at its end.
/// </summary>
sealed class ParagraphCache<TPayload> where TPayload : struct, IParagraphPayload
{
    struct Entry
    {
        public ulong hash;
        public int cpCount;

        /// <summary>This pass took the payload over.</summary>
        public bool reused;

        /// <summary>The payload still belongs to the entry it was taken from.</summary>
        public bool alias;

        public TPayload payload;
    }

    readonly Dictionary<ulong, int> index = [];
    PooledBuffer<Entry> entries;
    PooledBuffer<Entry> nextEntries;

    public void BeginPass(int paragraphCount)
    {
        ReturnOwned(ref nextEntries); // of a pass that came to no end
        index.Clear();
        for (var k = 0; k < entries.count; k++)
        {
            entries[k].reused = false;
            index.TryAdd(entries[k].hash, k);
        }
        nextEntries.EnsureCapacity(paragraphCount);
    }

    public bool Peek(ulong hash, int cpCount) => index.TryGetValue(hash, out var k) && entries[k].cpCount == cpCount;

    /// <summary>Takes over what <see cref="Peek"/> found. Equal paragraphs share it.</summary>
    public ref readonly TPayload Reuse(ulong hash)
    {
        ref var entry = ref entries[index[hash]];
        if (!entry.reused)
        {
            entry.reused = true;
            nextEntries.Add(entry with { reused = false, alias = true });
        }
        return ref entry.payload;
    }

    /// <summary>Owns the payload from here on.</summary>
    public void Add(ulong hash, int cpCount, in TPayload payload) => nextEntries.Add(new() { hash = hash, cpCount = cpCount, payload = payload });

    public void EndPass()
    {
        foreach (ref var entry in entries.Span)
            if (!entry.reused) entry.payload.Return();
        entries.Clear();
        (entries, nextEntries) = (nextEntries, entries);
        foreach (ref var entry in entries.Span) entry.alias = false;
        index.Clear();
    }

    public void Clear()
    {
        ReturnOwned(ref nextEntries);
        ReturnOwned(ref entries);
        nextEntries.Return();
        entries.Return();
        index.Clear();
    }

    static void ReturnOwned(ref PooledBuffer<Entry> buffer)
    {
        foreach (ref var entry in buffer.Span)
            if (!entry.alias) entry.payload.Return();
        buffer.Clear();
    }
}
