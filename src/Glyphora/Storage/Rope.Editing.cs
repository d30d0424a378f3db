/*
 * Changes the text, with Replace as the one way in for inserting, deleting and setting. It
 * removes, inserts, cuts blocks that grew too large and mends the seams between blocks, then
 * brings the indexes up to date and raises the events. InsertBlocks and RemoveBlocks shift the
 * blocks together with their layout values but leave the trees stale, so RebuildIndexes has to
 * follow before positions are looked up again. A block is written to only after Unshare.
 */
namespace Halvane;

partial class Rope
{
    public EditShape Insert(int charIndex, ReadOnlySpan<char> text) => Replace(charIndex, 0, text);
    public EditShape Delete(int charIndex, int charCount) => Replace(charIndex, charCount, []);
    public EditShape InsertAtCodepoint(int cpIndex, ReadOnlySpan<char> text) => Replace(CodepointToCharIndex(cpIndex), 0, text);

    public EditShape DeleteAtCodepoint(int cpIndex, int cpCount)
    {
        // Both ends are translated before anything changes. In "a😀b", code point 1 with a count of
        // 1 becomes start 1 and two units.
        var start = CodepointToCharIndex(cpIndex);
        return Replace(start, CodepointToCharIndex(cpIndex + cpCount) - start, []);
    }

    public void Clear() => Replace(0, Length, []);

    /// <summary>Changes only the middle part that differs.</summary>
    public EditShape SetText(ReadOnlySpan<char> text)
    {
        var shared = Math.Min(Length, text.Length);
        var prefix = CommonPrefixLength(0, text[..shared]);
        // Two different pairs can share their high surrogate; a step back keeps the whole pair in
        // the replaced part.
        if (prefix > 0 && char.IsHighSurrogate(text[prefix - 1])) prefix--;
        // Only what the prefix left over is compared, so the two never overlap. From "aa" to "aaa"
        // the prefix is 2 and the suffix 0, which inserts one "a" at 2.
        var suffix = CommonSuffixLength(text[^(shared - prefix)..]);
        if (suffix > 0 && char.IsLowSurrogate(text[^suffix])) suffix--;
        return Replace(prefix, Length - prefix - suffix, text[prefix..^suffix]);
    }

    /// <summary>Puts a text in the place of so many units. Neither end may part a surrogate pair.</summary>
    public EditShape Replace(int start, int removeCount, ReadOnlySpan<char> text)
    {
        Require((uint)start <= (uint)Length, nameof(start));
        Require(removeCount >= 0 && removeCount <= Length - start, nameof(removeCount));
        var cpStart = CharToCodepointIndex(start);
        // An edit that does nothing leaves Version alone and raises no event.
        if (removeCount == 0 && text.IsEmpty) return new(cpStart, 0, 0);
        if (SplitsPairAt(start) || SplitsPairAt(start + removeCount))
            throw new ArgumentException("Edit boundary splits a surrogate pair.", nameof(start));

        // Counted now, because the removed units can't be looked up once they are gone.
        var removed = CharToCodepointIndex(start + removeCount) - cpStart;
        var blocksBefore = blockCount;
        var first = BlockAtChar(start, out var offset);
        if (removeCount > 0) Remove(first, offset, start + removeCount);
        var last = text.IsEmpty ? first : InsertText(first, offset, text);
        // The first block may have outgrown MaxChars through a short insertion or through the rest
        // that Remove joined to it.
        last = Math.Max(last, SplitOversized(first));

        var hasNewShape = blockCount != blocksBefore || last != first;
        // An empty block goes unless it is the only one, so the text keeps at least one block.
        if (blocks[first].IsEmpty && blockCount > 1)
        {
            RemoveBlocks(first, 1);
            first = Math.Min(first, blockCount - 1);
            hasNewShape = true;
        }
        // The ends of what was put in may meet their other halves.
        for (var seam = last + 1; seam >= first - 1; seam--) hasNewShape |= FixSeam(seam);

        // Seams were mended from back to front, so a block removed there didn't shift those still
        // to visit. Any change to the blocks' number or borders needs a full rebuild; an edit
        // within one block updates just its own entries and the next block's size.
        if (hasNewShape)
        {
            ResetLayoutState(first);
            ResetLayoutState(first + 1);
            RebuildIndexes(keepMeasured: true);
        }
        else UpdateBlockIndexes(first);
        Version++;
        var shape = new EditShape(cpStart, removed, UnicodeData.CountCodepoints(text));
        Edited?.Invoke(shape);
        // Names the block before the first, since mending the seam may have changed that one too.
        BlockEdited?.Invoke(Math.Max(first - 1, 0));
        return shape;
    }

    void Remove(int first, int offset, int end)
    {
        var last = BlockAtChar(end, out var tailCount);
        // An end at the very start of a later block is taken as the end of the block before, which
        // leaves the later one untouched.
        if (tailCount == 0 && last > first) tailCount = blocks[--last].CharCount;

        var block = Unshare(first);
        if (last == first)
        {
            block.Delete(offset, tailCount - offset, profile);
            return;
        }
        block.Delete(offset, block.CharCount - offset, profile);
        // What follows the removal in the last block moves into the first. Then the last goes
        // along with those between: with first 2 and last 5, blocks 3, 4 and 5.
        var rest = Unshare(last);
        rest.Delete(0, tailCount, profile);
        block.Append(rest, profile);
        RemoveBlocks(first + 1, last - first);
    }

    /// <summary>Returns the last block that the text went into.</summary>
    int InsertText(int first, int offset, ReadOnlySpan<char> text)
    {
        var block = Unshare(first);
        if (text.Length <= TextBlock.MaxChars)
        {
            block.Insert(offset, text, profile);
            return first;
        }

        var builder = new RopeBuilder(profile);
        builder.AddChars(text);
        // What stood after the offset goes into the builder behind the new text, so the blocks
        // taken from it hold both in order.
        var tail = block.SplitOff(offset, profile);
        if (!tail.IsEmpty) builder.Add(tail);
        var added = builder.TakeBlocks(out var count);
        InsertBlocks(first + 1, added.AsSpan(0, count));
        return first + count;
    }

    /// <summary>Returns the last of the blocks that the text of one was cut into.</summary>
    int SplitOversized(int index)
    {
        // Each pass moves what lies after the cut into a new block behind, then goes on with that
        // one until it fits.
        while (blocks[index].CharCount > TextBlock.MaxChars)
        {
            var cut = RopeBuilder.ChooseCut(blocks[index], TextBlock.TargetChars, Scratch);
            InsertBlocks(index + 1, [Unshare(index).SplitOff(cut, profile)]);
            index++;
        }
        return index;
    }

    /// <summary>Brings a surrogate pair or a CR LF together that stands across the end of a block.</summary>
    bool FixSeam(int left)
    {
        if (left < 0 || left + 1 >= blockCount) return false;
        var (end, start) = (blocks[left].LastCodepoint, blocks[left + 1].FirstCodepoint);
        if (!TextScan.IsPair(end, start) && !(end == '\r' && start == '\n')) return false;

        // The code point moved is a low surrogate or a line feed, so one char holds it. A block
        // ending in CR before "\nabc" gets the line feed, and "abc" stays.
        Unshare(left).Insert(blocks[left].CharCount, [(char)start], profile);
        Unshare(left + 1).Delete(0, 1, profile);
        ResetLayoutState(left);
        ResetLayoutState(left + 1);
        if (blocks[left + 1].IsEmpty) RemoveBlocks(left + 1, 1);
        return true;
    }

    /// <summary>The block for writing: a leased one is left to its leases.</summary>
    TextBlock Unshare(int index)
    {
        var block = blocks[index];
        if (!block.IsShared) return block;
        blocks[index] = block.CloneForWrite();
        // Gives up the rope's own hold; the leases keep theirs.
        block.Release();
        return blocks[index];
    }

    void InsertBlocks(int index, ReadOnlySpan<TextBlock> added)
    {
        // Insert advances the count it is given, so each array gets its own copy and blockCount
        // itself moves last.
        var (states, lines) = (blockCount, blockCount);
        RawValues.Insert(ref layoutState, ref states, index, added.Length);
        RawValues.Insert(ref measuredLines, ref lines, index, added.Length);
        // The gap still holds old entries; zero means Estimated.
        layoutState.AsSpan(index, added.Length).Clear();
        heights.InsertRaw(index, added.Length);
        widths.InsertRaw(index, added.Length);
        RawValues.Insert(ref blocks, ref blockCount, index, added.Length);
        added.CopyTo(blocks.AsSpan(index));
    }

    void RemoveBlocks(int index, int count)
    {
        foreach (var block in blocks.AsSpan(index, count)) block.Release();
        var (states, lines) = (blockCount, blockCount);
        RawValues.Remove(layoutState, ref states, index, count);
        RawValues.Remove(measuredLines, ref lines, index, count);
        heights.RemoveRaw(index, count);
        widths.RemoveRaw(index, count);
        RawValues.Remove(blocks, ref blockCount, index, count);
        // Empties the freed places, so the array doesn't keep removed blocks alive.
        blocks.AsSpan(blockCount, count).Clear();
    }
}
