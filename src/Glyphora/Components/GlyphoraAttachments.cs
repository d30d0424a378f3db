/*
 * Holds disposable objects keyed by the type argument they are requested with, not their runtime
 * type. GetOrCreate calls the factory only while none is held for that type; Dispose goes
 * backwards, so a later attachment can still use an earlier one while it ends.
 */
using System.Diagnostics.CodeAnalysis;

namespace Halvane;

/// <summary>The services that others keep with one text component, one of each type. They end with it, the newest first.</summary>
sealed class GlyphoraAttachments : IDisposable
{
    readonly Dictionary<Type, IDisposable> byType = [];
    readonly List<IDisposable> inOrder = [];
    bool disposed;

    public T GetOrCreate<T>(GlyphoraBase owner, Func<GlyphoraBase, T> factory) where T : class, IDisposable
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        if (TryGet<T>(out var known)) return known;
        var created = factory(owner) ?? throw new InvalidOperationException($"Attachment factory for {typeof(T).Name} returned null.");
        byType.Add(typeof(T), created);
        inOrder.Add(created);
        return created;
    }

    public bool TryGet<T>([NotNullWhen(true)] out T? attachment) where T : class, IDisposable
    {
        attachment = byType.GetValueOrDefault(typeof(T)) as T;
        return attachment is not null;
    }

    public void Dispose()
    {
        // Set first, so that GetOrCreate throws if an attachment calls it while being disposed.
        disposed = true;
        for (var i = inOrder.Count - 1; i >= 0; i--) inOrder[i].Dispose();
        inOrder.Clear();
        byType.Clear();
    }
}
