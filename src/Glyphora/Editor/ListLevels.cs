namespace Halvane;

/// <summary>
/// The items of a list while some of them move to another level. What lies below an item goes along, and the numbers of all go on as they did: an item that counted on
/// from the one before it still does, whichever that is now.
/// </summary>
sealed class ListLevels
{
    readonly List<SourceAnnotation> items = [];
    readonly List<int> before = [], after = [];
    readonly List<int?> numbers = [];

    ListLevels(ReadOnlySpan<SourceAnnotation> annotations)
    {
        foreach (ref readonly var one in annotations)
            if (one is { BeginsLine: true, sourceRule: MarkdownListParseRule { SpacesPerLevel: > 0 } }) items.Add(one);
        foreach (var item in items) before.Add(MarkdownListParseRule.LevelOf(item.parameter));
    }

    /// <summary>The items that change, by their starts; null when none begins in the range.</summary>
    public static Dictionary<int, SourceAnnotation>? Move(ReadOnlySpan<SourceAnnotation> annotations, int start, int end, int levels)
    {
        var list = new ListLevels(annotations);
        if (!list.items.Exists(item => start <= item.start && item.start < end)) return null;
        list.Move(start, end, levels);
        return list.FindChanges();
    }

    void Move(int start, int end, int levels)
    {
        // The level of the item that those below it follow; -1 where none is moved.
        var (moved, by) = (-1, 0);
        int? ofList = null;
        for (var i = 0; i < items.Count; i++)
        {
            if (!FollowsOn(i)) ofList = null;
            var isBelow = moved >= 0 && before[i] > moved && FollowsOn(i);
            if (!isBelow && start <= items[i].start && items[i].start < end)
            {
                // Where there is nothing to lie below, the items stay, with all that are to move along.
                ofList ??= levels < 0 || FollowsOn(i) && before[i - 1] >= before[i] ? levels : 0;
                (moved, by) = (before[i], Math.Max(ofList.Value, -before[i]));
            }
            else if (!isBelow) (moved, by) = (-1, 0);
            after.Add(before[i] + by);

            var number = MarkdownListParseRule.NumberOf(items[i].parameter);
            var countsOn = by != 0 && !isBelow || Sibling(before, i) is >= 0 and var last && MarkdownListParseRule.NumberOf(items[last].parameter) + 1 == number;
            numbers.Add(number is null || !countsOn ? number : Sibling(after, i) is >= 0 and var next && numbers[next] is { } previous ? previous + 1 : 1);
        }
    }

    Dictionary<int, SourceAnnotation> FindChanges()
    {
        var changes = new Dictionary<int, SourceAnnotation>();
        for (var i = 0; i < items.Count; i++)
        {
            // An item reaches to the next one that isn't below it.
            var next = i + 1;
            while (next < items.Count && FollowsOn(next) && after[next] > after[i]) next++;
            var end = next < items.Count && FollowsOn(next) ? items[next].start : items[next - 1].end;
            var isSame = after[i] == before[i] && numbers[i] == MarkdownListParseRule.NumberOf(items[i].parameter);
            if (!isSame || end != items[i].end) changes[items[i].start] = (isSame ? items[i] : MarkdownListParseRule.Rewrite(items[i], after[i], numbers[i])) with { end = end };
        }
        return changes;
    }

    /// <summary>Nothing stands between an item and the one before it.</summary>
    bool FollowsOn(int item) => item > 0 && items[item - 1].end >= items[item].start;

    /// <summary>The item before one on its level; -1 for the first.</summary>
    int Sibling(List<int> levels, int item)
    {
        var other = item;
        while (FollowsOn(other) && levels[other - 1] > levels[item]) other--;
        return FollowsOn(other) && levels[other - 1] == levels[item] ? other - 1 : -1;
    }
}
