namespace Halvane;

/// <summary>To which side of markup that isn't drawn a place belongs.</summary>
public enum MarkupViewStick { Before, After }

/// <summary>Between the code points of markup that is being edited and those that are drawn of it.</summary>
sealed class MarkupViewMap
{
    readonly List<ProjectedRange> regions = [];

    /// <summary>For each region and one more: how many code points are missing before it.</summary>
    readonly List<int> hiddenPrefix = [0];

    int sourceLength;

    /// <summary>What is concealed, from the start to the end.</summary>
    public IReadOnlyList<ProjectedRange> Regions => regions;

    public int VisibleLength => sourceLength - hiddenPrefix[^1];

    public void Rebuild(int length, ReadOnlySpan<ProjectedRange> concealed)
    {
        sourceLength = length;
        regions.Clear();
        regions.AddRange(concealed);
        RebuildIndex();
    }

    /// <summary>Keeps the map roughly right until the text is parsed again.</summary>
    public void ApplyEditShape(in EditShape edit)
    {
        sourceLength = Math.Max(0, sourceLength + edit.Delta);
        var (editEnd, kept) = (edit.Start + edit.Removed, 0);
        for (var i = 0; i < regions.Count; i++)
        {
            var region = regions[i];
            if (region.End <= edit.Start) regions[kept++] = region;
            else if (region.start >= editEnd) regions[kept++] = new(region.start + edit.Delta, region.length, region.visible);
            else if (region.start <= edit.Start && editEnd <= region.End && region.length + edit.Delta > 0)
                regions[kept++] = new(region.start, region.length + edit.Delta, region.visible);
        }
        regions.RemoveRange(kept, regions.Count - kept);
        RebuildIndex();
    }

    public int SourceToRendered(int source)
    {
        if (source >= sourceLength) return VisibleLength;
        if (source < 1) return 0;
        var next = FirstAtOrAfter(source + 1, isRendered: false);
        return next > 0 && source < regions[next - 1].End ? RenderedStart(next - 1) : source - hiddenPrefix[next];
    }

    public int RenderedToSource(int rendered, MarkupViewStick stick = MarkupViewStick.Before)
    {
        rendered = Math.Clamp(rendered, 0, Math.Max(0, VisibleLength));
        var next = FirstAtOrAfter(rendered, isRendered: true);
        while (stick is MarkupViewStick.After && next < regions.Count && RenderedStart(next) == rendered && regions[next].visibleWidth == 0) next++;
        return rendered + hiddenPrefix[next];
    }

    /// <summary>The start of a region counts as inside it.</summary>
    public bool IsInsideHiddenSyntax(int source, out ProjectedRange region)
    {
        var next = FirstAtOrAfter(source + 1, isRendered: false);
        region = next > 0 ? regions[next - 1] : default;
        return next > 0 && source < region.End;
    }

    /// <summary>Moves a place that would part a region to one of its ends.</summary>
    public int SnapOutOfHiddenSyntax(int source, bool backward) =>
        !IsInsideHiddenSyntax(source, out var region) || source == region.start ? source : backward ? region.start : region.End;

    int RenderedStart(int region) => regions[region].start - hiddenPrefix[region];

    int FirstAtOrAfter(int place, bool isRendered)
    {
        var (low, high) = (0, regions.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if ((isRendered ? RenderedStart(middle) : regions[middle].start) >= place) high = middle;
            else low = middle + 1;
        }
        return low;
    }

    void RebuildIndex()
    {
        hiddenPrefix.RemoveRange(1, hiddenPrefix.Count - 1);
        foreach (var region in regions) hiddenPrefix.Add(hiddenPrefix[^1] + region.length - region.visibleWidth);
    }
}
