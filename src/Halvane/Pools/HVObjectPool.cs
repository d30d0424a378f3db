using System.Collections;
using Zarnock.Engine;

namespace Halvane;

/// <summary>
/// Hands out objects and takes them back for reuse. Asked to at the start, it also knows which are out and can take all of them back at
/// once. Walking it gives those that wait, then those that are out.
/// </summary>
public partial class HVObjectPool<T> : IEnumerable<T>
{
    internal readonly HashSet<T> releasedSet;

    /// <summary>The objects that are out; null when the pool doesn't keep them.</summary>
    public readonly HashSet<T>? activeSet;

    protected Func<T> createFunc;

    public HVObjectPool(Func<T> createFunc, int capacity = 0, bool shouldStoreActive = false)
    {
        this.createFunc = createFunc;
        releasedSet = new(capacity);
        if (!shouldStoreActive) return;
        activeSet = new(capacity);
        CreatedOrGot += AddActive;
        Released += RemoveActive;
    }

    /// <summary>An object was made.</summary>
    public event Action<T>? Created;
    /// <summary>An object goes out, new or used.</summary>
    public event Action<T>? CreatedOrGot;
    /// <summary>A used object goes out.</summary>
    public event Action<T>? Got;
    public event Action<T>? Released;
    /// <summary>An object left the pool for good.</summary>
    public event Action<T>? Removed;

    /// <summary>All objects that the pool made and still counts.</summary>
    public int CountAll { get; private set; }
    public int CountActive => CountAll - CountInactive;
    public int CountInactive => releasedSet.Count;

    public T Get()
    {
        T element;
        if (releasedSet.Count > 0)
        {
            using (var waiting = releasedSet.GetEnumerator())
            {
                waiting.MoveNext();
                element = waiting.Current;
            }
            releasedSet.Remove(element);
            Got?.Invoke(element);
        }
        else
        {
            element = createFunc();
            Created?.Invoke(element);
            CountAll++;
        }
        CreatedOrGot?.Invoke(element);
        return element;
    }

    public void Release(T element)
    {
        releasedSet.Add(element);
        Released?.Invoke(element);
    }

    public void Release(IEnumerable<T> elements)
    {
        foreach (var element in elements) Release(element);
    }

    public void ReleaseAll()
    {
        if (activeSet is null)
        {
            Log.Warning(
                $"{GetType().Name} shouldStoreActive is false, but you are trying to ReleaseAll. Set shouldStoreActive as true");
            return;
        }
        // Our own listener would change the set that is being walked.
        Released -= RemoveActive;
        try
        {
            foreach (var element in activeSet) Release(element);
            activeSet.Clear();
        }
        finally
        {
            Released += RemoveActive;
        }
    }

    /// <summary>Lets go of an object that is not out.</summary>
    public bool Remove(T element)
    {
        if (!releasedSet.Remove(element)) return false;
        Removed?.Invoke(element);
        activeSet?.Remove(element);
        CountAll--;
        return true;
    }

    public void Remove(IEnumerable<T> elements)
    {
        foreach (var element in elements) Remove(element);
    }

    /// <summary>Lets go of everything, also of what is out.</summary>
    public void Clear()
    {
        if (Removed is not null)
            foreach (var element in this) Removed?.Invoke(element);
        activeSet?.Clear();
        releasedSet.Clear();
        CountAll = 0;
    }

    public IEnumerator<T> GetEnumerator() => new PoolEnumerator(this);
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void AddActive(T element) => activeSet!.Add(element);
    void RemoveActive(T element) => activeSet!.Remove(element);
}
