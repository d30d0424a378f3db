/*
 * Puts spans into groups with a union-find over their indices. Build first unites spans that
 * overlap, then those that share a channel; GroupOf names a span's group by the index of one of
 * its members, which holds until the next Build. A span without an initialized modifier stays
 * alone.
 */
namespace Halvane;

/// <summary>
/// Which spans must be applied again together: those that overlap, one after the other, and those whose modifiers write through one
/// channel.
/// </summary>
sealed class SpanGroups
{
    int[] parents = [];
    int[] order = [];
    readonly Dictionary<object, int> firstOfChannel = new(ReferenceEqualityComparer.Instance);

    public void Build(ReadOnlySpan<AttributeSpan> spans)
    {
        // Only the first spans.Length entries count; behind them older ones may remain.
        if (parents.Length < spans.Length) (parents, order) = (new int[2 * spans.Length], new int[2 * spans.Length]);
        for (var i = 0; i < spans.Length; i++) parents[i] = order[i] = i;
        var starts = ArrayPool<int>.Rent(spans.Length);
        for (var i = 0; i < spans.Length; i++) starts[i] = spans[i].start;
        // Sorts the indices along with the starts.
        starts.AsSpan(0, spans.Length).Sort(order.AsSpan(0, spans.Length));
        ArrayPool<int>.Return(starts);

        var (leader, groupEnd) = (-1, 0);
        foreach (var i in order.AsSpan(0, spans.Length))
        {
            if (spans[i].modifier is not { IsInitialized: true }) continue;
            // Ends are exclusive: 0 to 5 and 5 to 8 stay apart, while 0 to 5, 3 to 9 and 8 to 12
            // are one group.
            if (leader < 0 || spans[i].start >= groupEnd) (leader, groupEnd) = (i, spans[i].end);
            else
            {
                Unite(leader, i);
                groupEnd = Math.Max(groupEnd, spans[i].end);
            }
        }

        firstOfChannel.Clear();
        for (var i = 0; i < spans.Length; i++)
            if (spans[i].modifier is { IsInitialized: true } modifier) UniteChannels(modifier, i);
    }

    /// <summary>Each part of a modifier writes through its own channel.</summary>
    void UniteChannels(BaseModifier modifier, int span)
    {
        if (!firstOfChannel.TryAdd(modifier.ChannelIdentity ?? modifier, span)) Unite(firstOfChannel[modifier.ChannelIdentity ?? modifier], span);
        if (modifier.Children is not { } children) return;
        for (var i = 0; i < children.Count; i++)
            if (children[i] is { } child) UniteChannels(child, span);
    }

    /// <summary>
    /// Shortens the path as it climbs, so that later calls are quicker.
    /// </summary>
    public int GroupOf(int span)
    {
        while (parents[span] != span) span = parents[span] = parents[parents[span]];
        return span;
    }

    void Unite(int a, int b) => parents[GroupOf(b)] = GroupOf(a);
}
