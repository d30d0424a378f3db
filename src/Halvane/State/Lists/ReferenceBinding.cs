/*
 * Keeps a list of connected objects together with the callbacks that connect and disconnect them,
 * and leaves the algorithms to ReferenceIdentity. Reconcile brings the list in step with a source
 * and Clear lets everything go, while the read-only list members show what is connected now.
 */
using System.Collections;

namespace Halvane;

/// <summary>The objects of a list that something is connected to, each once, with what connecting and disconnecting means.</summary>
public sealed class ReferenceBinding<T> : IReadOnlyList<T> where T : class
{
    readonly List<T> items = [];
    readonly Action<T> connect;
    readonly Action<T> disconnect;

    public ReferenceBinding(Action<T> connect, Action<T> disconnect)
    {
        ArgumentNullException.ThrowIfNull(connect);
        ArgumentNullException.ThrowIfNull(disconnect);
        this.connect = connect;
        this.disconnect = disconnect;
    }

    public int Count => items.Count;

    public T this[int index] => items[index];

    /// <summary>
    /// A null source disconnects everything, as an empty one does; elements that aren't a T are
    /// passed over.
    /// </summary>
    public void Reconcile<TSource>(IReadOnlyList<TSource>? source) => ReferenceIdentity.Reconcile(source, items, connect, disconnect);

    public void Clear() => ReferenceIdentity.Clear(items, disconnect);

    public bool Contains(T? candidate) => IndexOf(candidate) >= 0;

    public int IndexOf(T? candidate) => ReferenceIdentity.IndexOf(items, candidate);

    public List<T>.Enumerator GetEnumerator() => items.GetEnumerator();

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
