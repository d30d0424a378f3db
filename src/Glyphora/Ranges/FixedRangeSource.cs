namespace Halvane;

/// <summary>Applies a modifier to places of the text, whatever the text holds there.</summary>
public sealed partial class FixedRangeSource : RangeSource
{
    [StateList(nameof(ApplyRangesChange), Name = "Entries", Validator = nameof(ValidateRangesMutation))]
    List<Entry> ranges = [];

    public FixedRangeSource() { }

    public FixedRangeSource(int start, int end, string? parameter = null) =>
        ranges.Add(new(FormattableString.Invariant($"{start}..{end}"), parameter));

    public FixedRangeSource(IEnumerable<TextRange> places) =>
        ranges.AddRange(places.Select(place => new Entry(FormattableString.Invariant($"{place.start}..{place.End}"))));

    /// <summary>A fixed source has no name.</summary>
    public override string? Identity => null;

    /// <summary>Whether the source says no more than that all of the text is meant.</summary>
    public bool IsWholeText => ranges.Count == 1 && RangeEx.IsAll(ranges[0].Expression);

    protected internal override void CollectRanges(TextSnapshot current, RangeMatchWriter writer)
    {
        var count = current.CodepointCount;
        if (count == 0) return;
        for (var i = 0; i < ranges.Count; i++)
        {
            if (!RangeEx.TryParse(ranges[i].Expression, out var range))
                throw new FormatException($"FixedRangeSource entry {i} has invalid range expression '{ranges[i].Range}'.");
            var start = Math.Clamp(range.Start.GetOffset(count), 0, count);
            var end = Math.Clamp(range.End.GetOffset(count), 0, count);
            if (start < end) writer.Add(new TextRange(start, end - start), ranges[i].Parameter);
        }
    }

    void ApplyRangesChange() => NotifyChanged();

    static void ValidateRangesMutation(in StateListMutation<Entry> mutation)
    {
        foreach (var entry in mutation) entry.RequireValid();
    }

    /// <summary>One place and the parameter for it.</summary>
    public record struct Entry
    {
        public Entry(string? range, string? parameter = null)
        {
            Range = range;
            Parameter = parameter;
            Range = Expression;
            RequireValid();
        }

        /// <summary>As in "0..5" or "^10..", where ^ counts from the end. Empty means all.</summary>
        public string? Range { get; set; }
        public string? Parameter { get; set; }

        internal readonly string Expression => string.IsNullOrWhiteSpace(Range) ? ".." : Range;

        internal readonly void RequireValid()
        {
            if (!RangeEx.TryParse(Expression, out _)) throw new FormatException($"Invalid codepoint range expression '{Expression}'.");
        }
    }
}
