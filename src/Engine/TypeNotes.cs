using System.Collections.Concurrent;

namespace Zarnock.Engine;

/// <summary>
/// What was found out about classes by looking through them. It saves time while somebody plays, and takes megabytes; so it is forgotten when
/// memory is wanted, and found out again for those that are still needed.
/// </summary>
public sealed class TypeNotes<T>
{
    readonly ConcurrentDictionary<Type, T> m_notes = new();
    readonly Func<Type, T> m_find;

    public TypeNotes(Func<Type, T> find)
    {
        m_find = find;
        TypeNotes.Forgetting += m_notes.Clear;
    }

    public T this[Type type] => m_notes.GetOrAdd(type, m_find);
}

static class TypeNotes
{
    internal static event Action? Forgetting;

    public static void Forget() => Forgetting?.Invoke();
}
