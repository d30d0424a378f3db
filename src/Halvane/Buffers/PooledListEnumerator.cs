using System.Collections;

namespace Halvane;

/// <summary>
/// Walks a list by position. It takes the list's storage and count at its first step and doesn't look at the list again: changing the
/// list meanwhile is no error, and disposing doesn't end the walk.
/// </summary>
public sealed class PooledListEnumerator<T> : IEnumerator<T>
{
    readonly PooledList<T> list;
    T[]? data;
    int count;
    int next = -1;

    internal PooledListEnumerator(PooledList<T> list) => this.list = list;

    public T Current { get; private set; } = default!;

    object? IEnumerator.Current => Current;

    public bool MoveNext()
    {
        if (next < 0)
        {
            data = list.buffer.data;
            count = list.buffer.count;
            next = 0;
        }
        if (next >= count) return false;
        Current = data![next++];
        return true;
    }

    void IEnumerator.Reset() => throw new NotSupportedException();

    public void Dispose() { }
}
