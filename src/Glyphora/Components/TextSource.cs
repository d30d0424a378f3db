using System.Runtime.InteropServices;
using System.Text;

namespace Halvane;

/// <summary>
/// The characters of a text, from what it was set to up to what is processed. Strings are referred to, everything else is copied into one buffer, and
/// a text that is there already is recognised: screens may set theirs in every frame.
/// </summary>
sealed class TextSource
{
    PooledBuffer<char> copy;

    /// <summary>The characters can't have been changed from outside.</summary>
    bool isOwn = true;

    /// <summary>What the text was set to.</summary>
    public ReadOnlyMemory<char> Input { get; private set; }

    /// <summary>The input isn't the component's own <see cref="GlyphoraBase.Text"/>.</summary>
    public bool IsOverridden { get; set; }

    /// <summary>The resolver must be asked before the next processing.</summary>
    public bool IsStale { get; private set; } = true;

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

    /// <summary>The next text is this one and more behind it, as with a log.</summary>
    public bool IsContinuedBy(ReadOnlySpan<char> next) => isOwn && !Input.IsEmpty && next.StartsWith(Input.Span);

    /// <inheritdoc cref="IsContinuedBy(ReadOnlySpan{char})"/>
    public bool IsContinuedBy(StringBuilder? next)
    {
        if (!isOwn || Input.IsEmpty || next is null || next.Length < Input.Length) return false;
        var rest = Input.Span;
        foreach (var chunk in next.GetChunks())
        {
            var length = Math.Min(chunk.Length, rest.Length);
            if (!chunk.Span[..length].SequenceEqual(rest[..length])) return false;
            rest = rest[length..];
        }
        return true;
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

    public void Invalidate() => IsStale = true;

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
