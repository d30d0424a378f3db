namespace Halvane;

/// <summary>
/// The numbers of a list after an edit: an item that counted on from the one before it still does, whichever that is now, and the first goes on with the number that its
/// list began with. Text between two items parts no list whose numbers go on behind it, nor does a bullet. A number that somebody has chosen stays.
/// </summary>
sealed class ListNumbers
{
    sealed class Item(in SourceAnnotation one, int block)
    {
        public readonly int start = one.start, end = one.end, level = MarkdownListParseRule.LevelOf(one.parameter);
        public int? number = MarkdownListParseRule.NumberOf(one.parameter);

        /// <summary>Counts the places before it where other text stands between two items.</summary>
        public readonly int block = block;

        /// <summary>The last one with a number before it on its level; and the first of those that count on from each other. Null for an item that is new in its list.</summary>
        public Item? sibling, first;

        public bool CountsOn => first != this;
        public bool IsRightBehind(Item other) => other.end >= start;
    }

    readonly List<Item> items = [];

    ListNumbers(ReadOnlySpan<SourceAnnotation> annotations)
    {
        var (open, block, end) = (new Stack<Item>(), 0, 0);
        foreach (ref readonly var one in annotations)
        {
            if (one is not { BeginsLine: true, sourceRule: MarkdownListParseRule }) continue;
            var item = new Item(one, end < one.start ? ++block : block);
            end = Math.Max(end, one.end);
            while (open.TryPeek(out var last) && last.level > item.level) open.Pop();
            if (open.TryPeek(out var sibling) && sibling.level == item.level)
                item.sibling = open.Pop() is { number: null } bullet ? bullet.sibling : sibling;
            open.Push(item);
            items.Add(item);
        }
    }

    /// <summary>Has those behind an edit count on.</summary>
    /// <param name="document">The document after the edit.</param>
    /// <param name="before">The annotations before it.</param>
    /// <param name="edit">What it did to the text.</param>
    /// <param name="bringsItems">Items were pasted or moved: in a list, they count on too.</param>
    /// <param name="moved">The starts of those that were moved.</param>
    public static void CountOn(AttributedDocument document, ReadOnlySpan<SourceAnnotation> before, in EditShape edit, bool bringsItems = false, HashSet<int>? moved = null)
    {
        var now = new ListNumbers(document.Annotations);
        if (!now.items.Exists(static item => item.number is not null)) return;
        var old = new ListNumbers(before);
        var (known, numbers) = (new Dictionary<int, Item>(), new Dictionary<int, int>());
        foreach (var item in old.items)
        {
            item.first = item.number is { } number && item.sibling?.number + 1 == number ? item.sibling!.first : item;
            known[item.start] = item;
        }
        for (var i = 0; i < now.items.Count; i++)
        {
            var item = now.items[i];
            var isBehind = item.start >= edit.Start + edit.Inserted;
            // What is typed before the first letter of an item makes no other of it.
            var isKnown = isBehind || item.start < edit.Start || item.start == edit.Start && !bringsItems;
            var was = isKnown && moved?.Contains(item.start) != true ? known.GetValueOrDefault(isBehind ? item.start - edit.Delta : item.start) : null;
            item.first = was?.first;
            if (item.number is not { } number || was is not null && !isBehind) continue;
            if (was is null ? bringsItems : was.CountsOn)
                number = NumberBehind(item) ?? (was is null ? now.NumberBelow(i, edit) : was.first!.number) ?? number;
            // A new item above the first one has its number.
            else if (was is not null && item.sibling is { first: null } added && item.IsRightBehind(added) && added.number == number) number++;
            if (number == item.number || number > MarkdownListParseRule.MaxNumber) continue;
            numbers[item.start] = number;
            item.number = number;
        }
        if (numbers.Count == 0) return;
        document.ChangeStyles(
            item => item.BeginsLine && numbers.ContainsKey(item.start),
            item => MarkdownListParseRule.Rewrite(item, MarkdownListParseRule.LevelOf(item.parameter), numbers[item.start]));
    }

    /// <summary>Null where the item before it is none of its list.</summary>
    static int? NumberBehind(Item item)
    {
        if (item.sibling is not { } last) return null;
        var isOfList = item.block == last.block || item.first is not null && (last.first is null || last.first == item.first);
        return isOfList ? last.number + 1 : null;
    }

    /// <summary>The number of the first item below those that were pasted, whose place they take.</summary>
    int? NumberBelow(int pasted, in EditShape edit)
    {
        for (var i = pasted + 1; i < items.Count && items[i - 1].end >= items[i].start && items[i].level >= items[pasted].level; i++)
            if (items[i].level == items[pasted].level && items[i].start >= edit.Start + edit.Inserted) return items[i].number;
        return null;
    }
}
