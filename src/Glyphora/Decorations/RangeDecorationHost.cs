/*
 * Keeps the decoration handles of one text and the renderers, one for each side, that draw them.
 * Acquire puts the host on a static roster; the first read of a handle's Mesh comes back through
 * RendererFor, which makes the renderer for that side. At ProcessingEnded, FlushAll has the
 * rostered hosts flush, and a renderer rebuilds only if it was marked dirty. Releasing the last
 * handle takes the host off the roster and destroys its renderers.
 */
namespace Halvane;

/// <summary>
/// Draws what lies behind and over one text: highlights, the selection. Whoever has something to draw takes a handle and fills its mesh;
/// all hosts show what changed once the frame's texts are done.
/// </summary>
sealed class RangeDecorationHost : IDisposable
{
    static readonly Roster<RangeDecorationHost> flushing = new();
    static bool processingBound;

    readonly GlyphoraBase owner;
    readonly List<RangeDecorationHandle> handles = [];
    RangeDecorationRenderer? behindRenderer, aboveRenderer;
    RosterHandle flushMembership;
    int nextSequence;
    bool disposed;

    RangeDecorationHost(GlyphoraBase owner)
    {
        this.owner = owner;
        owner.Deinitializing += Hide;
    }

    public static RangeDecorationHost For(GlyphoraBase owner)
    {
        ArgumentNullException.ThrowIfNull(owner);
        return owner.GetOrCreateAttachment(static text => new RangeDecorationHost(text));
    }

    public static void FlushAll() => flushing.Dispatch(static host => host.Flush());

    public RangeDecorationHandle Acquire(RangeDecorationOrder order, int priority)
    {
        ObjectDisposedException.ThrowIf(disposed, this);
        // The flag is static like the roster: one subscription serves all hosts, and a second
        // would flush them twice.
        if (!processingBound) GlyphoraBase.ProcessingEnded += FlushAll;
        processingBound = true;
        if (!flushMembership.IsActive) flushMembership = flushing.Add(this);
        handles.Add(new(this, order, priority, nextSequence++));
        return handles[^1];
    }

    public void Release(RangeDecorationHandle handle)
    {
        // A handle that is not in the list must neither be detached nor set off the teardown
        // below.
        if (!handles.Remove(handle)) return;
        handle.Detach();
        if (handles.Count > 0) return;

        flushing.Remove(ref flushMembership);
        behindRenderer?.Destroy();
        aboveRenderer?.Destroy();
        behindRenderer = aboveRenderer = null;
    }

    public RangeDecorationRenderer RendererFor(RangeDecorationOrder order)
    {
        // Refers to the field itself, so that the assignment below stores the new renderer there
        // and the next call finds it.
        ref var renderer = ref order == RangeDecorationOrder.Above ? ref aboveRenderer : ref behindRenderer;
        return renderer ??= owner switch
        {
            Glyphora text => new CanvasRangeDecorationRenderer(text, order),
            GlyphoraWorld text => new WorldRangeDecorationRenderer(text, order),
            _ => throw new NotSupportedException($"Range decorations do not support {owner.GetType().FullName}."),
        };
    }

    /// <summary>Empties all meshes. The handles stay.</summary>
    public void Hide()
    {
        foreach (var handle in handles) handle.Clear();
    }

    public void Flush()
    {
        behindRenderer?.Flush();
        aboveRenderer?.Flush();
    }

    public void Dispose()
    {
        // Set first, so that nothing can be acquired while the handles are released.
        disposed = true;
        owner.Deinitializing -= Hide;
        while (handles.Count > 0) Release(handles[^1]);
    }
}
