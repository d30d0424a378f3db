/*
 * Compares objects by reference alone, so equality that a class defines for itself plays no part.
 * Reconcile works in three passes over the caller's bound list: drop what the source no longer
 * holds, connect and append what is new, then reorder without touching any connection.
 */
namespace Halvane;

/// <summary>Searches lists by identity and keeps one list of connected objects in step with another.</summary>
public static class ReferenceIdentity
{
    public static int IndexOf<T>(IReadOnlyList<T>? list, T? candidate) where T : class
    {
        if (list is null) return -1;
        for (var i = 0; i < list.Count; i++)
            if (ReferenceEquals(list[i], candidate)) return i;
        return -1;
    }

    public static int IndexOf<T>(StateList<T> list, T? candidate) where T : class
    {
        for (var i = 0; i < list.Count; i++)
            if (ReferenceEquals(list[i], candidate)) return i;
        return -1;
    }

    public static bool Contains<T>(IReadOnlyList<T>? list, T? candidate) where T : class => IndexOf(list, candidate) >= 0;

    public static bool Contains<T>(StateList<T> list, T? candidate) where T : class => IndexOf(list, candidate) >= 0;

    /// <summary>
    /// Makes <paramref name="bound"/> hold every distinct T of the source once, in the source's order. What left is disconnected first,
    /// from the end; then what is new is connected.
    /// </summary>
    public static void Reconcile<TSource, T>(IReadOnlyList<TSource>? source, List<T> bound, Action<T> connect, Action<T> disconnect)
        where T : class
    {
        ArgumentNullException.ThrowIfNull(bound);
        ArgumentNullException.ThrowIfNull(connect);
        ArgumentNullException.ThrowIfNull(disconnect);

        var wanted = new ReferenceLookup<TSource>(source);
        // Going backwards keeps the places still to be visited unchanged by RemoveAt. The place is
        // only a hint where to look first.
        for (var i = bound.Count - 1; i >= 0; i--)
        {
            if (wanted.Holds(i, bound[i])) continue;
            disconnect(bound[i]);
            bound.RemoveAt(i);
        }
        if (source is null) return;

        for (var i = 0; i < source.Count; i++)
        {
            if (source[i] is not T item || i < bound.Count && ReferenceEquals(bound[i], item) || Contains(bound, item)) continue;
            // Connected before it is added, so an item whose connect throws isn't listed as bound.
            connect(item);
            bound.Add(item);
        }

        // Everything before place is in its final order. With bound [A, B, C] and source [C, A, C,
        // B], C moves to 0, A is already at 1, the second C is found at 0 and skipped as a repeat,
        // and B stays at 2.
        var place = 0;
        for (var i = 0; i < source.Count; i++)
        {
            if (source[i] is not T item) continue;
            var index = place < bound.Count && ReferenceEquals(bound[place], item) ? place : IndexOf(bound, item);
            if (index < place) continue;
            if (index > place)
            {
                bound.RemoveAt(index);
                bound.Insert(place, item);
            }
            place++;
        }
    }

    public static void Clear<T>(List<T> bound, Action<T> disconnect) where T : class
    {
        ArgumentNullException.ThrowIfNull(bound);
        ArgumentNullException.ThrowIfNull(disconnect);
        // The list is emptied only after the last disconnect has returned.
        for (var i = 0; i < bound.Count; i++) disconnect(bound[i]);
        bound.Clear();
    }
}
