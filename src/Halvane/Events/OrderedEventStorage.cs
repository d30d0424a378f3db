namespace Halvane;

/// <summary>
/// Callbacks sorted by their order key, equal keys by their rank, and equal ranks in the order of subscription. While the event is being raised, changes go into a new
/// array, so that the running raise ends with the callbacks that it began with.
/// </summary>
struct OrderedEventStorage<TDelegate> where TDelegate : Delegate
{
    OrderedEventEntry<TDelegate>[]? entries;
    int count;

    // How many raises are running, one inside the other.
    int invoking;

    internal readonly bool HasSubscribers => count != 0;

    internal void Subscribe(TDelegate callback, int order, int rank)
    {
        ArgumentNullException.ThrowIfNull(callback);
        if (IndexOf(callback) >= 0) throw new InvalidOperationException("Callback is already subscribed.");

        var index = count;
        while (index > 0 && (entries![index - 1].Order, entries[index - 1].Rank).CompareTo((order, rank)) > 0) index--;
        var target = invoking == 0 && entries is not null && count < entries.Length
            ? entries
            : new OrderedEventEntry<TDelegate>[Math.Max(4, 2 * count)];
        Rewrite(target, index, index, index + 1);
        target[index] = new(callback, order, rank);
        count++;
    }

    internal void Unsubscribe(TDelegate callback)
    {
        ArgumentNullException.ThrowIfNull(callback);
        var index = IndexOf(callback);
        if (index < 0) throw new InvalidOperationException("Callback is not subscribed.");

        var target = invoking == 0 ? entries! : new OrderedEventEntry<TDelegate>[entries!.Length];
        Rewrite(target, index, index + 1, index);
        target[--count] = default;
    }

    /// <summary>The callbacks to call. <see cref="EndInvoke"/> must follow, whatever happens.</summary>
    internal ReadOnlySpan<OrderedEventEntry<TDelegate>> BeginInvoke()
    {
        invoking++;
        return entries.AsSpan(0, count);
    }

    internal void EndInvoke() => invoking--;

    internal void Release()
    {
        entries = null;
        count = 0;
    }

    readonly int IndexOf(TDelegate callback)
    {
        for (var i = 0; i < count; i++)
            if (entries![i].Callback.Equals(callback)) return i;
        return -1;
    }

    /// <summary>Makes an array the current one, with the entries before an index as they are and the tail moved.</summary>
    void Rewrite(OrderedEventEntry<TDelegate>[] target, int kept, int tail, int newTail)
    {
        if (entries is not null)
        {
            if (target != entries) Array.Copy(entries, target, kept);
            Array.Copy(entries, tail, target, newTail, count - tail);
        }
        entries = target;
    }
}
