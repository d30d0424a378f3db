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

    public bool IsActive { get; private set; }

    protected abstract bool HasComeAbout { get; }

    public void Execute(Action callback)
    {
        IsActive = !m_life.IsCancellationRequested;
        if (IsActive) Watch(callback).Forget();
    }

    public void Dispose()
    {
        IsActive = false;
        m_life.Cancel();
        GC.SuppressFinalize(this);
    }

    async Task Watch(Action callback)
    {
        await Wait.NextFrame(m_life.Token);
        await Wait.Until(() => HasComeAbout, m_life.Token);
        callback();
    }
}

/// <param name="target">By the local clock.</param>
public sealed class DateTimeAwaiter(DateTime target) : AbstractAwaiter
{
    protected override bool HasComeAbout => GameHost.Current.Time.LocalNow >= target;
}
