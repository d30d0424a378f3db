using Zarnock.Engine;

namespace Halvane;

/// <summary>Has every frame call a text, exactly while somebody wants that.</summary>
sealed class TextTicker(GlyphoraBase text)
{
    Action? updated, tick;
    TickHandle handle;
    bool isRefreshDeferred;

    public event Action Updated
    {
        add
        {
            updated += value;
            Refresh();
        }
        remove
        {
            updated -= value;
            Refresh();
        }
    }

    /// <summary>The text was enabled or disabled, or something else wants to be called or no longer does.</summary>
    public void Refresh()
    {
        if (text.IsProcessing && !MainThread.IsCurrent)
        {
            isRefreshDeferred = true;
            return;
        }
        var isNeeded = text.IsRunning && (updated is not null || text.pointers is { HasSessions: true });
        if (isNeeded || handle.IsActive) CoreLoop.Updating.Toggle(ref handle, tick ??= Tick, isNeeded);
    }

    /// <summary>Back on the main thread: does what another thread had to leave.</summary>
    public void RefreshDeferred()
    {
        if (!isRefreshDeferred) return;
        isRefreshDeferred = false;
        Refresh();
    }

    void Tick()
    {
        text.pointers?.Tick();
        updated?.Invoke();
    }
}
