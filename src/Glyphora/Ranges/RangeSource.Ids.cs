/*
 * Gives out range and segment ids from two atomic counters and takes in ids made elsewhere.
 * AdoptSegments checks a caller's segments and moves the counters up through the Reserve methods,
 * while GetPrimarySegmentId allocates a segment once per range and remembers it.
 */
namespace Halvane;

partial class RangeSource
{
    /// <summary>
    /// Increment returns the new value, so a fresh counter gives 1 first and zero is not handed
    /// out.
    /// </summary>
    internal RangeId AllocateRangeId() => new((ulong)Interlocked.Increment(ref nextRangeId));

    internal RangeSegmentId AllocateSegmentId() => new((uint)Interlocked.Increment(ref nextSegmentId));

    /// <summary>Keeps the source from giving an id away that came from outside.</summary>
    internal void ReserveRangeId(RangeId id)
    {
        var value = (long)id.Value;
        // Raises the counter but never lowers it: at 3, reserving 7 makes the next id 8, and
        // reserving 2 changes nothing. If another thread was faster, its value is compared in the
        // next round.
        for (var seen = Interlocked.Read(ref nextRangeId); seen < value;)
        {
            var found = Interlocked.CompareExchange(ref nextRangeId, value, seen);
            if (found == seen) return;
            seen = found;
        }
    }

    internal void ReserveSegmentId(RangeSegmentId id)
    {
        var value = (int)id.Value;
        for (var seen = Volatile.Read(ref nextSegmentId); seen < value;)
        {
            var found = Interlocked.CompareExchange(ref nextSegmentId, value, seen);
            if (found == seen) return;
            seen = found;
        }
    }

    /// <summary>The same segment for the same range each time.</summary>
    internal RangeSegmentId GetPrimarySegmentId(RangeId id)
    {
        // Lookup and insertion share one lock; otherwise two threads could each allocate a segment
        // for the same range.
        lock (gate)
        {
            if (!primarySegmentIds.TryGetValue(id, out var segment)) primarySegmentIds.Add(id, segment = AllocateSegmentId());
            return segment;
        }
    }

    /// <summary>Takes over segments that a caller made, if they fit into the text.</summary>
    internal RangeSegment[] AdoptSegments(RangeId id, RangeSegment[]? segments, TextSnapshot current)
    {
        if (segments is not { Length: > 0 }) throw new ArgumentException("A range entity requires at least one segment.", nameof(segments));
        for (var i = 0; i < segments.Length; i++)
        {
            var range = segments[i].Range;
            if (range.ClipTo(current.CodepointCount) != range)
                throw new ArgumentOutOfRangeException(
                    nameof(segments),
                    $"Segment [{range.start}, {range.start + (long)range.length}) is outside snapshot revision {current.Revision} with {current.CodepointCount} codepoints.");
            for (var j = 0; j < i; j++)
                if (segments[j].Id == segments[i].Id) throw new ArgumentException("Segment identities must be unique inside an entity.", nameof(segments));
            ReserveSegmentId(segments[i].Id);
        }
        ReserveRangeId(id);
        // Copied, so that later writes to the caller's array don't get past the checks above.
        return [.. segments];
    }
}
