using System.Collections;

namespace Halvane;

public partial class HVObjectPool<T>
{
    /// <summary>
    /// Walks both sets, one after the other. Disposing it before the first step doesn't end the walk, as it would with an iterator method.
    /// </summary>
    sealed class PoolEnumerator(HVObjectPool<T> pool) : IEnumerator<T>
    {
        // The set whose turn it is; null before the first and after the last.
        HashSet<T>? set;
        HashSet<T>.Enumerator items;
        int count;
        bool finished;

        public T Current { get; private set; } = default!;
        object? IEnumerator.Current => Current;

        public bool MoveNext()
        {
            if (finished) return false;
            if (set is null) Begin(pool.releasedSet);
            try
            {
                // The set itself notices only what is added to it.
                if (set!.Count != count) throw new InvalidOperationException("The pool was changed while somebody walked it.");
                while (!items.MoveNext())
                {
                    if (set == pool.activeSet || pool.activeSet is null)
                    {
                        finished = true;
                        return false;
                    }
                    Begin(pool.activeSet);
                }
            }
            catch
            {
                // A set was changed on the way.
                finished = true;
                throw;
            }
            Current = items.Current;
            return true;
        }

        public void Dispose() => finished = set is not null;

        void IEnumerator.Reset() => throw new NotSupportedException();

        void Begin(HashSet<T> next)
        {
            set = next;
            count = next.Count;
            items = next.GetEnumerator();
        }
    }
}
