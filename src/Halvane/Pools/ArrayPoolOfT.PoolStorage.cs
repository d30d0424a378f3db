namespace Halvane;

public static partial class ArrayPool<T>
{
    /// <summary>
    /// All pooled arrays of one element type. The list of caches is the lock for registering a cache, creating a slot and trimming;
    /// a bucket's lock may be taken inside it, never the other way round.
    /// </summary>
    sealed class PoolStorage : ArrayPool.Storage
    {
        internal readonly SharedBucket?[] buckets = new SharedBucket?[BucketCount];
        readonly List<LocalCache> locals = [];

        internal static PoolStorage Create()
        {
            var storage = new PoolStorage();
            ArrayPool.Register(storage);
            PoolStats.Register(LogStats);
            PoolStats.RegisterReset(ResetStats);
            return storage;
        }

        internal LocalCache Register(LocalCache cache)
        {
            lock (locals) locals.Add(cache);
            return cache;
        }

        internal LocalSlot CreateSlot(LocalCache cache, int index)
        {
            lock (locals)
            {
                var slot = new LocalSlot();
                Volatile.Write(ref cache.slots[index], slot);
                return slot;
            }
        }

        internal SharedBucket GetBucket(int index)
        {
            if (Volatile.Read(ref buckets[index]) is { } bucket) return bucket;
            var created = new SharedBucket();
            return Interlocked.CompareExchange(ref buckets[index], created, null) ?? created;
        }

        internal override void Trim(uint now, uint retention, bool clear)
        {
            lock (locals)
            {
                for (var i = locals.Count - 1; i >= 0; i--)
                {
                    var cache = locals[i];
                    var ownerEnded = !cache.owner.IsAlive;
                    for (var index = 0; index < BucketCount; index++)
                        if (Volatile.Read(ref cache.slots[index]) is { } slot && (clear || ownerEnded || IsIdle(slot, now, retention)))
                            DropLocal(cache, index, slot);
                    if (ownerEnded) locals.RemoveAt(i);
                }
                for (var index = 0; index < BucketCount; index++) Volatile.Read(ref buckets[index])?.Trim(now, retention, clear);
            }
        }

        /// <summary>True when nothing moved since a trim at least the retention ago; else the slot is watched from now on.</summary>
        static bool IsIdle(LocalSlot slot, uint now, uint retention)
        {
            var activity = Volatile.Read(ref slot.activity);
            if (slot.observed && slot.observedActivity == activity) return now - slot.observedAt >= retention;
            slot.observed = true;
            slot.observedActivity = activity;
            slot.observedAt = now;
            return false;
        }

        static void DropLocal(LocalCache cache, int index, LocalSlot expected)
        {
            if (Interlocked.CompareExchange(ref cache.slots[index], null, expected) == expected)
                Volatile.Write(ref expected.array, null);
        }
    }
}
