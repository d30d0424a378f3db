using Zarnock.Engine.Loop;
using Zarnock.Engine.Tasks;

namespace Zarnock.Game.Services;

public interface IAwaiter
{
    /// <summary>It was started and not disposed; it may have called back.</summary>
    bool IsActive { get; }

    void Execute(Action callback);
}

/// <summary>Calls back once, in the first frame in which something has come about.</summary>
public abstract class AbstractAwaiter : IAwaiter, IDisposable
{
    readonly CancellationTokenSource m_life = new();
    Action? m_callback;

    public bool IsActive { get; private set; }

    protected abstract bool HasComeAbout { get; }

    /// <summary>A new callback takes the place of one that still waits.</summary>
    public void Execute(Action callback)
    {
        IsActive = !m_life.IsCancellationRequested;
        var isWatching = m_callback is not null;
        m_callback = callback;
        if (IsActive && !isWatching) Watch().Forget();
    }

    public void Dispose()
    {
        IsActive = false;
        m_life.Cancel();
        GC.SuppressFinalize(this);
    }

    async Task Watch()
    {
        do await Wait.NextFrame(m_life.Token);
        while (!HasComeAbout);
        (var callback, m_callback) = (m_callback, null);
        callback?.Invoke();
    }
}

/// <param name="target">By the local clock.</param>
public sealed class DateTimeAwaiter(DateTime target) : AbstractAwaiter
{
    protected override bool HasComeAbout => GameHost.Current.Time.LocalNow >= target;
}

/// <summary>Waits for midnight, or for a clock that is set to another day.</summary>
public sealed class NewDayAwaiter : AbstractAwaiter
{
    readonly DateTime m_day = GameHost.Current.Time.LocalNow.Date;

    protected override bool HasComeAbout => GameHost.Current.Time.LocalNow.Date != m_day;
}
