namespace Halvane;

/// <summary>One property of all code points: a byte for each of the first plane, where wanted, and ranges for the rest.</summary>
public readonly struct PropertyTable
{
    internal const int BmpSize = 0x10000;

    readonly byte[] plane;
    readonly RangeTable<PropertyRange> ranges;
    readonly byte missing;

    internal PropertyTable(IEnumerable<PropertyRange> source, byte missing = 0, bool withPlane = true)
    {
        this.missing = missing;
        plane = withPlane ? new byte[BmpSize] : [];
        plane.AsSpan().Fill(missing);

        var listed = new List<PropertyRange>();
        foreach (var range in source)
        {
            var first = Math.Max(range.First, 0);
            var last = Math.Min(range.Last, plane.Length - 1);
            if (first <= last) plane.AsSpan(first, last - first + 1).Fill(range.Value);

            if (range.Value == missing || range.Last < plane.Length) continue;
            if (listed is [.., var previous] && previous.Last + 1 == range.First && previous.Value == range.Value)
                listed[^1] = previous with { Last = range.Last };
            else listed.Add(range);
        }
        ranges = new([.. listed]);
    }

    /// <summary>How many ranges are kept beside the plane.</summary>
    internal int RangeCount => ranges.Count;

    public byte Get(int codePoint) =>
        (uint)codePoint < (uint)plane.Length ? plane[codePoint]
        : ranges.TryFind(codePoint, out var range) ? range.Value
        : missing;
}
