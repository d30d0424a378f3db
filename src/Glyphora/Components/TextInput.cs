using System.Runtime.InteropServices;
using System.Text;

namespace Halvane;

/// <summary>
/// The characters that a text was set to. Strings are referred to, everything else is copied into one buffer, and a text that is there already is
/// recognised: screens may set theirs in every frame.
/// </summary>
struct TextInput()
{
    PooledBuffer<char> copy;

    /// <summary>The characters can't have been changed from outside.</summary>
    bool isOwn = true;

    public ReadOnlyMemory<char> Characters { get; private set; }

    public void Set(ReadOnlyMemory<char> characters)
    {
        Characters = characters;
        isOwn = characters.IsEmpty || MemoryMarshal.TryGetString(characters, out _, out _, out _)
            || MemoryMarshal.TryGetArray(characters, out var array) && array.Array == copy.data;
    }

    public readonly bool Holds(ReadOnlySpan<char> candidate) => isOwn && Characters.Span.SequenceEqual(candidate);
    public readonly bool Holds(StringBuilder? candidate) => isOwn && (candidate?.Equals(Characters.Span) ?? Characters.IsEmpty);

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

    public void Return() => copy.Return();
}
