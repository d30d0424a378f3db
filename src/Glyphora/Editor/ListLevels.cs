namespace Halvane;

/// <summary>
/// The items of a text's lists while some of them move to another level. What lies below an item goes along, and its marker becomes one as its new neighbours have.
/// Their numbers follow by <see cref="ListNumbers"/>.
/// </summary>
sealed class ListLevels
{
    readonly List<SourceAnnotation> items;
    readonly List<int> before, after = [];

    ListLevels(ReadOnlySpan<SourceAnnotation> annotations)
    {
        items = annotations.FindAll(static (in one) => one is { BeginsLine: true, sourceRule: MarkdownListParseRule { SpacesPerLevel: > 0 } });
        before = items.ConvertAll(static item => MarkdownListParseRule.LevelOf(item.parameter));
    }

    /// <summary>The items that change, by their starts.</summary>
    public Dictionary<int, SourceAnnotation> Changes { get; } = [];

    /// <summary>The starts of those that come to other items. What lies below them stays together.</summary>
    public HashSet<int> Moved { get; } = [];

    /// <summary>Null when no item begins in the range.</summary>
    public static ListLevels? Move(ReadOnlySpan<SourceAnnotation> annotations, int start, int end, int levels)
    {
        var list = new ListLevels(annotations);
        if (!list.items.Exists(item => start <= item.start && item.start < end)) return null;
        list.Move(start, end, levels);
        list.FindChanges();
        return list;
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
                ofList ??= levels < 0 ? -LevelsOut(i) : FollowsOn(i) && before[i - 1] >= before[i] ? LevelsIn(i) : 0;
                (moved, by) = (before[i], Math.Max(ofList.Value, -before[i]));
                if (by != 0) Moved.Add(items[i].start);
            }
            else if (!isBelow) (moved, by) = (-1, 0);
            after.Add(before[i] + by);
        }
    }

    /// <summary>How far an item has to go to the level of the one that it lies below. A list of another program may have more spaces, or tabs, for each level.</summary>
    int LevelsOut(int item) => before[item] - LevelsAbove(item).FirstOrDefault(level => level < before[item], before[item] - FindStep(item));

    /// <summary>How far it has to go to lie below the one before it, beside those that do so already.</summary>
    int LevelsIn(int item) => LevelsAbove(item).TakeWhile(level => level > before[item]).LastOrDefault(before[item] + FindStep(item)) - before[item];

    /// <summary>Those of the items before one in its list, the nearest first.</summary>
    IEnumerable<int> LevelsAbove(int item)
    {
        for (; FollowsOn(item); item--) yield return before[item - 1];
    }

    /// <summary>How far the nearest item that lies below another is indented from that.</summary>
    int FindStep(int item) => Enumerable.Range(0, items.Count).Where(i => FollowsOn(i) && before[i] > before[i - 1])
        .OrderBy(i => i > item).ThenBy(i => Math.Abs(i - item)).Select(i => before[i] - before[i - 1]).FirstOrDefault(1);

    void FindChanges()
    {
        // For each item, the one whose kind of marker it has from now on.
        var models = new int[items.Count];
        for (var i = 0; i < items.Count; i++)
        {
            var isMoved = Moved.Contains(items[i].start);
            models[i] = isMoved ? FindModel(i, models) : i;
            if (after[i] == before[i]) continue;
            var number = MarkdownListParseRule.NumberOf(items[models[i]].parameter);
            if (number is not null && isMoved) number = 1;
            Changes[items[i].start] = MarkdownListParseRule.Rewrite(items[i], after[i], number, items[models[i]], FindIndent(i));
        }
    }

    /// <summary>That of others on its level, or one of the kind that the text has.</summary>
    string FindIndent(int item)
    {
        var level = after[item];
        for (var i = item; FollowsOn(i); i--)
            if (before[i - 1] == level) return MarkdownListParseRule.IndentOf(items[i - 1]);
        for (var i = item + 1; i < items.Count && FollowsOn(i); i++)
            if (before[i] == level) return MarkdownListParseRule.IndentOf(items[i]);
        var rule = (MarkdownListParseRule)items[item].sourceRule!;
        if (items.Exists(static other => other.prefix!.StartsWith('\t'))) return MarkdownListParseRule.TabsOf(level);
        var above = item - 1;
        while (above >= 0 && after[above] >= level) above--;
        return rule.IndentBelow(above < 0 ? null : Changes.GetValueOrDefault(items[above].start, items[above]).prefix, level);
    }

    /// <summary>The item itself where it comes to none that stays, or only to those that moved with it.</summary>
    int FindModel(int moved, int[] models)
    {
        for (var i = moved; FollowsOn(i) && after[i - 1] >= after[moved]; i--)
            if (after[i - 1] == after[moved]) return models[i - 1] == i - 1 && Moved.Contains(items[i - 1].start) ? moved : models[i - 1];
        for (var i = moved + 1; i < items.Count && FollowsOn(i) && after[i] >= after[moved]; i++)
            if (after[i] == after[moved] && !Moved.Contains(items[i].start)) return i;
        return moved;
    }

    /// <summary>Nothing stands between an item and the one before it.</summary>
    bool FollowsOn(int item) => item > 0 && items[item - 1].end >= items[item].start;
}
