namespace Halvane;

/// <summary>
/// Keeps what the last pass over a text found out about its paragraphs, by a key over all that it depends on. A pass has three steps:
/// <see cref="Request"/> makes a job of each paragraph that is new, the jobs run in any order and on any threads, and <see cref="Take"/> hands
/// out old and new results in the order of the text. What a pass didn't take is given back at its end.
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

    /// <summary>A paragraph that has to be worked on, and the result once that is done.</summary>
    struct Job
    {
        public int paragraph;
        public TPayload payload;
    }

    readonly Dictionary<ulong, int> index = [];
    PooledBuffer<Entry> entries;
    PooledBuffer<Entry> nextEntries;
    PooledBuffer<Job> jobs;
    int takenJobs;

    public int JobCount => jobs.count;

    public void BeginPass(int paragraphCount)
    {
        AbortPass();
        for (var k = 0; k < entries.count; k++)
        {
            entries[k].reused = false;
            index.TryAdd(entries[k].hash, k);
        }
        nextEntries.EnsureCapacity(paragraphCount);
    }

    public void Request(int paragraph, ulong hash, int cpCount)
    {
        if (!index.TryGetValue(hash, out var k) || entries[k].cpCount != cpCount) jobs.Add(new() { paragraph = paragraph });
    }

    public int ParagraphOf(int job) => jobs[job].paragraph;

    /// <summary>Owns the payload from here on.</summary>
    public void Complete(int job, in TPayload payload) => jobs[job].payload = payload;

    /// <summary>The result for a paragraph, in the order of the requests. Equal paragraphs share it.</summary>
    public ref readonly TPayload Take(int paragraph, ulong hash, int cpCount)
    {
        if (takenJobs == jobs.count || jobs[takenJobs].paragraph != paragraph) return ref Reuse(hash);
        ref var done = ref jobs[takenJobs++].payload;
        nextEntries.Add(new() { hash = hash, cpCount = cpCount, payload = done });
        done = default;
        return ref nextEntries[nextEntries.count - 1].payload;
    }

    ref readonly TPayload Reuse(ulong hash)
    {
        ref var entry = ref entries[index[hash]];
        if (!entry.reused)
        {
            entry.reused = true;
            nextEntries.Add(entry with { reused = false, alias = true });
        }
        return ref entry.payload;
    }

    public void EndPass()
    {
        ReturnJobs();
        foreach (ref var entry in entries.Span)
            if (!entry.reused) entry.payload.Return();
        entries.Clear();
        (entries, nextEntries) = (nextEntries, entries);
        foreach (ref var entry in entries.Span) entry.alias = false;
        index.Clear();
    }

    /// <summary>Gives back what a pass has found so far; the results of the one before stay.</summary>
    public void AbortPass()
    {
        ReturnJobs();
        ReturnOwned(ref nextEntries);
        index.Clear();
    }

    public void Clear()
    {
        AbortPass();
        ReturnOwned(ref entries);
        nextEntries.Return();
        entries.Return();
        jobs.Return();
    }

    void ReturnJobs()
    {
        foreach (ref var job in jobs.Span) job.payload.Return();
        jobs.Clear();
        takenJobs = 0;
    }

    static void ReturnOwned(ref PooledBuffer<Entry> buffer)
    {
        foreach (ref var entry in buffer.Span)
            if (!entry.alias) entry.payload.Return();
        buffer.Clear();
    }
}
