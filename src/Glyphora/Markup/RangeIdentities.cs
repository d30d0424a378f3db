using System.Runtime.InteropServices;

namespace Halvane;

/// <summary>
/// Lets the ranges of a text keep their identities when the text changes: a range is found again by its key, or by its code points where the edit
/// left them alone.
/// </summary>
sealed class RangeIdentities
{
    /// <summary>What a range is found again by. Equal ranges are told apart by their order.</summary>
    readonly record struct Key(RangeSourceId Source, int Start, int End, string? MatchKey, int Ordinal)
    {
        public static Key Of(RangeSource source, string matchKey) => new(source.RuntimeId, -1, -1, matchKey, 0);

        public bool TryMap(ReadOnlySpan<TextEditMap> changes, out Key mapped)
        {
            mapped = this;
            if (MatchKey is not null) return true;
            var (start, end) = (Start, End);
            // The last one first: all of them count in the old text.
            for (var i = changes.Length - 1; i >= 0; i--)
                if (!changes[i].TryMapUnchangedRange(start, end, out start, out end)) return false;
            mapped = this with { Start = start, End = end };
            return true;
        }
    }

    /// <summary>The ranges of the last text, and of the one that is being looked at.</summary>
    Dictionary<Key, (RangeId, RangeSegmentId)> previous = [], current = [];

    /// <summary>
    /// Of a long text all ranges that were in view so far, by where they begin in all of it: their ends may not have been in view. And the places by range.
    /// </summary>
    readonly Dictionary<Key, (RangeId, RangeSegmentId)> placed = [];
    readonly Dictionary<RangeIdentity, TextRange> places = [];

    readonly HashSet<Key> ambiguous = [];
    readonly Dictionary<Key, int> counts = [];

    public bool HasPrevious => previous.Count > 0;

    public void Clear() => previous.Clear();

    /// <summary>The long text is another one, or read in another way.</summary>
    public void ForgetPlaces()
    {
        placed.Clear();
        places.Clear();
    }

    /// <summary>Moves the ranges of a long text along with an edit, also those out of view. One that it touches is gone.</summary>
    public void MovePlaces(in TextEditMap edit)
    {
        var ranges = placed.ToArray();
        // First all of them: one may move to where another stood.
        placed.Clear();
        foreach (var (key, range) in ranges)
        {
            var identity = new RangeIdentity(key.Source, range.Item1);
            places.Remove(identity, out var place);
            if (!edit.TryMapUnchangedRange(place.start, place.End, out var start, out _)) continue;
            placed[key.MatchKey is null ? key with { Start = start } : key] = range;
            places[identity] = new(start, place.length);
        }
    }

    /// <summary>Where a range that was in view begins in a long text.</summary>
    public bool TryGetPlace(RangeIdentity range, out int codepoint)
    {
        var found = places.TryGetValue(range, out var place);
        codepoint = place.start;
        return found;
    }

    /// <summary>Moves the ranges of the last text along with its changes. Where two end at one place, neither keeps its identity.</summary>
    public void Remap(ReadOnlySpan<TextEditMap> changes)
    {
        current.Clear();
        ambiguous.Clear();
        foreach (var (key, range) in previous)
        {
            if (!key.TryMap(changes, out var mapped) || ambiguous.Contains(mapped) || current.TryAdd(mapped, range)) continue;
            current.Remove(mapped);
            ambiguous.Add(mapped);
        }
        Keep();
    }

    public void BeginText(List<AttributeSpan> spans)
    {
        current.Clear();
        counts.Clear();
        foreach (var span in spans)
            if (!span.HasAttribution && span.matchKey is { } matchKey) Count(Key.Of(span.source, matchKey));
    }

    /// <summary>The identity of the last text's range that a span continues, or a new one.</summary>
    /// <param name="span">The span.</param>
    /// <param name="text">Where it is.</param>
    /// <param name="window">The part of a long text that this is, or null.</param>
    public (RangeId Range, RangeSegmentId Segment) Identify(in AttributeSpan span, CleanText text, DocumentWindow? window)
    {
        if (span.source is WholeTextRangeSource wholeText) return (wholeText.RangeId, wholeText.SegmentId);

        Key key;
        if (span.matchKey is { } matchKey)
        {
            key = Key.Of(span.source, matchKey);
            // A key that names several ranges names none.
            if (counts[key] > 1) return Allocate(span.source);
        }
        else
        {
            key = new(span.source.RuntimeId, text.CleanCharToCleanCodepoint(span.start), text.CleanCharToCleanCodepoint(span.end), null, 0);
            key = key with { Ordinal = Count(key) };
        }
        if (window is null)
        {
            var range = previous.TryGetValue(key, out var known) ? known : Allocate(span.source);
            current.Add(key, range);
            return range;
        }
        var seen = IdentifyPlaced(key, span.source, span.place ?? new(window.RenderedToDocument(text.CleanCharToCleanCodepoint(span.start)), 0));
        current.Add(key, seen);
        return seen;
    }

    (RangeId, RangeSegmentId) IdentifyPlaced(Key key, RangeSource source, TextRange whole)
    {
        var (place, length) = (key, 0);
        if (key.MatchKey is null)
        {
            (place, length) = (new(key.Source, whole.start, -1, null, 0), Math.Max(whole.length, key.End - key.Start));
            place = place with { Ordinal = Count(place) };
        }
        if (!placed.TryGetValue(place, out var range))
        {
            if (!previous.TryGetValue(key, out range)) range = Allocate(source);
            placed.Add(place, range);
        }
        var identity = new RangeIdentity(key.Source, range.Item1);
        if (!places.TryGetValue(identity, out var known) || known.length < length) places[identity] = new(whole.start, length);
        return range;
    }

    /// <summary>The text is the last one from now on.</summary>
    public void Keep()
    {
        (previous, current) = (current, previous);
        current.Clear();
    }

    static (RangeId, RangeSegmentId) Allocate(RangeSource source) => (source.AllocateRangeId(), source.AllocateSegmentId());

    /// <summary>Returns how many there were before.</summary>
    int Count(Key key) => CollectionsMarshal.GetValueRefOrAddDefault(counts, key, out _)++;
}
