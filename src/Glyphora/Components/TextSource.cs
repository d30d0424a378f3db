using System.Runtime.InteropServices;
using System.Text;

namespace Halvane;

/// <summary>
/// The characters of a text, from what it was set to up to what is processed. Strings are referred to, everything else is copied into one buffer, and
/// a text that is there already is recognised: screens may set theirs in every frame.
/// </summary>
sealed class TextSource
{
    /// <summary>So much of a text is hardly there twice; and so far away one is looked for.</summary>
    const int PieceLength = 16, MostAway = 128;

    /// <summary>Short pieces are in any two texts, but not many of one passage in one of the other.</summary>
    const int ShortPieceLength = 8, PassageLength = 256;

    /// <summary>A piece that is there twice counts if no other is so near to where it should be.</summary>
    const int Nearness = 1024;

    PooledBuffer<char> copy;

    /// <summary>The characters can't have been changed from outside.</summary>
    bool isOwn = true;

    /// <summary>What the text was set to.</summary>
    public ReadOnlyMemory<char> Input { get; private set; }

    /// <summary>The input isn't the component's own <see cref="GlyphoraBase.Text"/>.</summary>
    public bool IsOverridden { get; set; }

    /// <summary>The resolver must be asked before the next processing.</summary>
    public bool IsStale { get; set; } = true;

    public bool IsResolved { get; private set; }

    /// <summary>What the resolver made of the input; empty when it did nothing.</summary>
    public ReadOnlyMemory<char> Resolved { get; private set; }

    /// <summary>What is processed: of a long text only a part.</summary>
    public ReadOnlyMemory<char> Processed { get; set; }

    public void Set(ReadOnlyMemory<char> characters)
    {
        Input = Processed = characters;
        isOwn = characters.IsEmpty || MemoryMarshal.TryGetString(characters, out _, out _, out _)
            || MemoryMarshal.TryGetArray(characters, out var array) && array.Array == copy.data;
    }

    public bool Holds(ReadOnlySpan<char> candidate) => isOwn && Input.Span.SequenceEqual(candidate);
    public bool Holds(StringBuilder? candidate) => isOwn && (candidate?.Equals(Input.Span) ?? Input.IsEmpty);

    /// <inheritdoc cref="Follow(ReadOnlySpan{char}, int, ReadOnlySpan{char})"/>
    public int? Follow(int place, ReadOnlySpan<char> next) => isOwn ? Follow(Input.Span, place, next) : null;

    /// <summary>Finds a place of a text in the next one, by what has stayed the same around it; null where nothing has.</summary>
    public static int? Follow(ReadOnlySpan<char> text, int place, ReadOnlySpan<char> next)
    {
        Utf16.GetChangedRange(text, next, out var start, out var removed, out var added);
        // Who is at the start sees what is added there.
        if (place < start || place == start && (start == 0 ? removed == 0 : removed > 0)) return place;
        if (place >= start + removed) return place + added - removed;

        // More than one part is another, as when a name is replaced throughout a book.
        var guess = start + (int)((long)(place - start) * added / removed) - place;
        for (var away = 0; away <= MostAway; away += PieceLength / 2)
            foreach (var piece in (ReadOnlySpan<int>)[place + away, place - away])
                if (Find(text, piece, next, guess + piece) is { } found && IsSamePassage(text, piece, next, found)) return Math.Clamp(found + place - piece, 0, next.Length);
        return null;
    }

    /// <summary>Whether a third of what is around a place of a text is also around that of another.</summary>
    public static bool IsSamePassage(ReadOnlySpan<char> text, int place, ReadOnlySpan<char> next, int found)
    {
        var passage = next[Math.Max(0, found - 2 * PassageLength)..Math.Min(next.Length, found + 2 * PassageLength)];
        var (same, all) = (0, 0);
        for (var at = Math.Max(0, place - PassageLength); at + ShortPieceLength <= Math.Min(text.Length, place + PassageLength); at += ShortPieceLength, all++)
            if (passage.IndexOf(text.Slice(at, ShortPieceLength)) >= 0) same++;
        return 3 * same >= all;
    }

    /// <summary>Where a piece of a text is in another one, if it can only be that.</summary>
    static int? Find(ReadOnlySpan<char> text, int start, ReadOnlySpan<char> next, int guess)
    {
        if (start < 0 || start + PieceLength > text.Length) return null;
        var sample = text.Slice(start, PieceLength);
        var first = next.IndexOf(sample);
        if (first < 0 || first == next.LastIndexOf(sample)) return first < 0 ? null : first;
        var from = Math.Clamp(guess - Nearness, 0, next.Length);
        var near = next[from..Math.Clamp(guess + Nearness, from, next.Length)];
        first = near.IndexOf(sample);
        return first >= 0 && first == near.LastIndexOf(sample) ? from + first : null;
    }

    /// <summary>Copies characters for <see cref="Set"/>. Those that were copied before are gone.</summary>
    public ReadOnlyMemory<char> Copy(ReadOnlySpan<char> characters)
    {
        copy.EnsureCapacity(characters.Length);
        characters.CopyTo(copy.data);
        return copy.data.AsMemory(0, characters.Length);
    }

    /// <inheritdoc cref="Copy(ReadOnlySpan{char})"/>
    public ReadOnlyMemory<char> Copy(StringBuilder? characters)
    {
        var length = characters?.Length ?? 0;
        copy.EnsureCapacity(length);
        characters?.CopyTo(0, copy.data.AsSpan(), length);
        return copy.data.AsMemory(0, length);
    }

    /// <summary>Returns all that there is to process: what the resolver makes of the input, or else the input.</summary>
    public ReadOnlyMemory<char> Resolve(IGlyphoraResolver? resolver)
    {
        IsStale = false;
        ForgetResolved();
        if (resolver?.TryResolve(Input, out var result) != true) return Input;
        (IsResolved, Resolved) = (true, result);
        return result;
    }

    public void ForgetResolved() => (IsResolved, Resolved) = (false, default);

    public void Return() => copy.Return();
}
