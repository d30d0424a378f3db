namespace Halvane;

/// <summary>
/// A piece of a rope's text: UTF-8 as it was loaded until the first change, from then on UTF-16 with a gap where the last edit was.
/// A block held by more than one owner refuses changes.
/// </summary>
public sealed class TextBlock
{
    /// <summary>Text is cut into pieces of this length...</summary>
    public const int TargetChars = 4096;

    /// <summary>...and cut again where edits have made a piece longer than this.</summary>
    public const int MaxChars = 8192;

    const int MinGap = 64;

    ReadOnlyMemory<byte> utf8;
    char[]? chars;
    int gapStart;
    int gapEnd;
    int refCount = 1;
    TextScanResult summary;

    TextBlock(TextScanResult summary) => this.summary = summary;

    public static TextBlock FromChars(ReadOnlySpan<char> text, ScanProfile profile)
    {
        var block = new TextBlock(TextScan.Summarize(text, profile));
        text.CopyTo(block.Allocate(text.Length));
        return block;
    }

    /// <summary>Keeps the bytes instead of copying them.</summary>
    public static TextBlock FromUtf8(ReadOnlyMemory<byte> slice, TextScanResult summary) => new(summary) { utf8 = slice };

    public static TextBlock Empty(ScanProfile profile) => FromChars([], profile);

    public TextBlock CloneForWrite()
    {
        var clone = new TextBlock(summary);
        CopyChars(0, CharCount, clone.Allocate(CharCount));
        return clone;
    }

    public int CharCount => summary.chars;
    public int CodepointCount => summary.codepoints;
    public int SeparatorCount => summary.separators;
    public TextBlockFlags Flags => summary.flags;

    /// <summary>-1 when the block is empty. A lone surrogate is itself, so that the two halves of a pair can find each other.</summary>
    public int FirstCodepoint => summary.firstCodepoint;
    public int LastCodepoint => summary.lastCodepoint;

    public bool IsEmpty => CharCount == 0;
    public bool EndsWithSeparator => IsSeparator(LastCodepoint);

    public void Resummarize(ScanProfile profile) => summary = chars is null
        ? TextScan.Summarize(utf8.Span, profile)
        : TextScanResult.Combine(TextScan.Summarize(BeforeGap, profile), TextScan.Summarize(AfterGap, profile));

    public bool IsShared => refCount > 1;

    public void AddRef() => refCount++;

    public void Release()
    {
        if (refCount < 1) throw new InvalidOperationException("TextBlock released more times than it was referenced.");
        refCount--;
    }

    ReadOnlySpan<char> BeforeGap => chars.AsSpan(0, gapStart);
    ReadOnlySpan<char> AfterGap => chars.AsSpan(gapEnd);

    /// <summary>Copies as much of the range as there is and fits; returns the units copied.</summary>
    public int CopyChars(int start, int count, Span<char> destination)
    {
        Require((uint)start <= (uint)CharCount, nameof(start));
        Require(count >= 0, nameof(count));
        count = Math.Min(Math.Min(count, CharCount - start), destination.Length);
        if (chars is null) return TextScan.DecodeUtf8(utf8.Span, start, destination[..count]);

        var before = Math.Clamp(gapStart - start, 0, count);
        if (before > 0) BeforeGap.Slice(start, before).CopyTo(destination);
        if (before < count) AfterGap.Slice(start + before - gapStart, count - before).CopyTo(destination[before..]);
        return count;
    }

    /// <summary>The whole text in one piece. Takes the scratch, which must be long enough, only where it doesn't lie so already.</summary>
    public ReadOnlySpan<char> Chars(Span<char> scratch)
    {
        if (chars is not null && gapStart == CharCount) return BeforeGap;
        if (chars is not null && gapStart == 0) return AfterGap;
        return scratch[..CopyChars(0, CharCount, scratch)];
    }

    public char CharAt(int index)
    {
        Require((uint)index < (uint)CharCount, nameof(index));
        if (chars is not null) return UnitAt(index);
        Span<char> unit = [default];
        TextScan.DecodeUtf8(utf8.Span, index, unit);
        return unit[0];
    }

    /// <summary>U+FFFD for a lone surrogate.</summary>
    public int CodepointAt(int cpIndex)
    {
        Require((uint)cpIndex < (uint)CodepointCount, nameof(cpIndex));
        Span<char> units = stackalloc char[2];
        return (int)UnicodeData.DecodeAt(units[..CopyChars(CodepointToCharIndex(cpIndex), 2, units)], 0, out _);
    }

    public int CodepointToCharIndex(int cpIndex)
    {
        Require((uint)cpIndex <= (uint)CodepointCount, nameof(cpIndex));
        if (CharCount == CodepointCount || cpIndex == 0) return cpIndex;
        if (cpIndex == CodepointCount) return CharCount;
        if (chars is null) return TextScan.Utf8CharsForCodepoints(utf8.Span, cpIndex);
        var index = 0;
        while (cpIndex-- > 0) index += IsPairAt(index) ? 2 : 1;
        return index;
    }

    /// <summary>Between the halves of a pair the answer is the code point after it.</summary>
    public int CharToCodepointIndex(int charIndex)
    {
        Require((uint)charIndex <= (uint)CharCount, nameof(charIndex));
        return charIndex == CharCount ? CodepointCount : CountCodepoints(0, charIndex);
    }

    public int CountCodepoints(int start, int count)
    {
        if (count < 1 || CharCount == CodepointCount) return Math.Max(count, 0);
        if (chars is null) return TextScan.Utf8CodepointsForChars(utf8.Span, start + count) - TextScan.Utf8CodepointsForChars(utf8.Span, start);
        var found = 0;
        for (var index = start; index < start + count; found++) index += IsPairAt(index) ? 2 : 1;
        return found;
    }

    char UnitAt(int index) => chars![index < gapStart ? index : index + gapEnd - gapStart];

    bool IsPairAt(int index) => index + 1 < CharCount && char.IsSurrogatePair(UnitAt(index), UnitAt(index + 1));

    public static bool IsSeparator(int codepoint) => TextScan.IsSeparator(codepoint);

    public static int CountSeparatorsBefore(ReadOnlySpan<char> text, int charIndex)
    {
        var count = 0;
        for (var i = 0; i < charIndex; i++)
            if (EndsParagraph(text, i)) count++;
        return count;
    }

    /// <summary>Where the text goes on after separator number k, counted from 0; its length when it has fewer.</summary>
    public static int CharIndexAfterSeparator(ReadOnlySpan<char> text, int k)
    {
        for (var i = 0; i < text.Length; i++)
            if (EndsParagraph(text, i) && k-- == 0) return i + 1;
        return text.Length;
    }

    static bool EndsParagraph(ReadOnlySpan<char> text, int index) => IsSeparator(text[index]) && !UnicodeData.IsCrlfAt(text, index);

    /// <summary>Turns a UTF-8 block into one that can be changed.</summary>
    public void EnsureUtf16()
    {
        if (chars is not null) return;
        var source = utf8.Span;
        TextScan.DecodeUtf8(source, 0, Allocate(CharCount));
        utf8 = default;
    }

    public void Insert(int charPosition, ReadOnlySpan<char> text, ScanProfile profile)
    {
        PrepareChange();
        Require((uint)charPosition <= (uint)CharCount, nameof(charPosition));
        if (text.IsEmpty) return;
        text.CopyTo(OpenGap(charPosition, text.Length));
        Resummarize(profile);
    }

    public void Delete(int charPosition, int count, ScanProfile profile)
    {
        PrepareChange();
        Require((uint)charPosition <= (uint)CharCount, nameof(charPosition));
        Require(count >= 0 && count <= CharCount - charPosition, nameof(count));
        if (count == 0) return;
        MoveGap(charPosition);
        gapEnd += count;
        Resummarize(profile);
    }

    /// <summary>Keeps the text before a position and returns the rest as a new block.</summary>
    public TextBlock SplitOff(int charPosition, ScanProfile profile)
    {
        PrepareChange();
        Require((uint)charPosition <= (uint)CharCount, nameof(charPosition));
        MoveGap(charPosition);
        var tail = FromChars(AfterGap, profile);
        gapEnd = chars!.Length;
        Resummarize(profile);
        return tail;
    }

    public void Append(TextBlock next, ScanProfile profile)
    {
        ThrowIfShared();
        if (next.IsEmpty) return;
        EnsureUtf16();
        next.CopyChars(0, next.CharCount, OpenGap(CharCount, next.CharCount));
        Resummarize(profile);
    }

    void PrepareChange()
    {
        ThrowIfShared();
        EnsureUtf16();
    }

    void ThrowIfShared()
    {
        if (IsShared) throw new InvalidOperationException("A shared TextBlock cannot be mutated; clone it first.");
    }

    /// <summary>A new buffer for so many units, which the caller fills; the gap comes after them.</summary>
    Span<char> Allocate(int length)
    {
        chars = new char[length + MinGap];
        (gapStart, gapEnd) = (length, chars.Length);
        return chars.AsSpan(0, length);
    }

    /// <summary>Room for new text at a position, to be filled by the caller.</summary>
    Span<char> OpenGap(int position, int length)
    {
        EnsureCapacity(CharCount + length);
        MoveGap(position);
        gapStart += length;
        return chars.AsSpan(gapStart - length, length);
    }

    void EnsureCapacity(int logical)
    {
        if (chars!.Length >= logical) return;
        var length = Math.Max(chars.Length, MinGap);
        while (length - Math.Max(MinGap, length / 8) < logical) length *= 2;
        var grown = new char[length];
        BeforeGap.CopyTo(grown);
        AfterGap.CopyTo(grown.AsSpan(length - AfterGap.Length));
        gapEnd = length - AfterGap.Length;
        chars = grown;
    }

    void MoveGap(int position)
    {
        var shift = position - gapStart;
        if (shift < 0) Array.Copy(chars!, position, chars!, gapEnd + shift, -shift);
        else Array.Copy(chars!, gapEnd, chars!, gapStart, shift);
        gapStart += shift;
        gapEnd += shift;
    }

    static void Require(bool condition, string parameter)
    {
        if (!condition) throw new ArgumentOutOfRangeException(parameter);
    }
}
