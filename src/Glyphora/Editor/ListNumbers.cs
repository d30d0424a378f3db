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

        /// <summary>The last one with a number before it on its level; and what it was before the edit, null for a new one.</summary>
        public Item? sibling, was;

        /// <summary>The first of those that count on from each other; one that does so since the edit may come by way of another.</summary>
        public Item First { get => field is null || field == this ? this : field.First; set; }

        public void FindFirst() => First = was?.First ?? (number is not null && sibling?.number + 1 == number ? sibling!.First : this);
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
        var (known, numbers, joined) = (new Dictionary<int, Item>(), new Dictionary<int, int>(), default(Item));
        foreach (var item in new ListNumbers(before).items)
        {
            item.FindFirst();
            known[item.start] = item;
            if (edit.Start < item.start && item.start <= edit.Start + edit.Removed && !(joined?.end > edit.Start + edit.Removed)) joined = item;
        }
        // What is left of an item whose start went with the text above it stands where the edit began.
        if (joined is not null) _ = known.TryAdd(edit.Start, joined) && known.TryAdd(edit.Start + edit.Removed, joined);
        // Of a list that was copied without its start, the outermost items begin anew. A whole text stays as it was.
        var cutLevel = 0;
        foreach (var item in now.items)
        {
            if (item.start == edit.Start && edit.Inserted < document.Text.CodepointCount) cutLevel = int.MaxValue;
            // What is typed before the first letter of an item makes no other of it.
            var isKnown = IsBehind(item, edit) || item.start < edit.Start || item.start == edit.Start && !bringsItems;
            if (isKnown && moved?.Contains(item.start) != true) item.was = known.GetValueOrDefault(IsBehind(item, edit) ? item.start - edit.Delta : item.start);
            item.FindFirst();
        }
        for (var i = 0; i < now.items.Count; i++)
        {
            var item = now.items[i];
            var isCut = item.was is null && item.level < cutLevel;
            if (isCut) cutLevel = item.level;
            if (item.number is not { } number || item.was is not null && item.was != joined && !IsBehind(item, edit)) continue;
            if (item.was is null)
            {
                if (bringsItems) number = NumberBehind(item) ?? now.NumberBelow(i, edit) ?? (isCut ? 1 : number);
            }
            else if (item.was.First != item.was) number = NumberBehind(item) ?? item.was.First.number ?? number;
            else if (item.sibling is { } last && last.block == item.block && JoinsList(item, last)) number = last.number!.Value + 1;
            if (number == item.number || number > MarkdownListParseRule.MaxNumber) continue;
            numbers[item.start] = number;
            item.number = number;
        }
        if (numbers.Count == 0) return;
        document.ChangeStyles(
            item => item.BeginsLine && numbers.ContainsKey(item.start),
            item => MarkdownListParseRule.Rewrite(item, MarkdownListParseRule.LevelOf(item.parameter), numbers[item.start]));
    }

    static bool IsBehind(Item item, in EditShape edit) => item.start >= edit.Start + edit.Inserted;

    /// <summary>Whether the first item of a list is none any more: new ones above it have taken its number, or the item is gone that parted two lists below others.</summary>
    static bool JoinsList(Item first, Item last)
    {
        if (last.was is not null) return first.number == 1 && first.was!.sibling is null;
        while (last.sibling is { was: null } added && added.block == last.block) last = added;
        return last.number == first.number;
    }

    /// <summary>Null where none before it is of its list.</summary>
    static int? NumberBehind(Item item)
    {
        for (var last = item.sibling; last is not null; last = last.sibling)
        {
            if (item.block != last.block && item.First != last.First) continue;
            if (item.First == item) item.First = last.First;
            return last.number + 1;
        }
        return null;
    }

    /// <summary>The number of the first item below those that were pasted, whose place they take.</summary>
    int? NumberBelow(int pasted, in EditShape edit)
    {
        for (var i = pasted + 1; i < items.Count && items[i - 1].end >= items[i].start && items[i].level >= items[pasted].level; i++)
            if (items[i].level == items[pasted].level && items[i].number is { } number && IsBehind(items[i], edit)) return number;
        return null;
    }
}
