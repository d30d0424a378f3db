using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>
/// A piece of work that tells when it starts and how it ended. Ordinary failure and cancellation are the result false; other errors reach
/// who executes it.
/// </summary>
public abstract class AbstractCommand
{
    readonly TaskCompletionSource<bool> m_ended = new();

    /// <summary>Raised with the command.</summary>
    public event Action<AbstractCommand>? Started;

    /// <summary>Raised with the command and whether it succeeded.</summary>
    public event Action<AbstractCommand, bool>? Completed;

    public bool IsCompleted => Ended.IsCompleted;

    /// <summary>Ends with the command, and tells whether that succeeded.</summary>
    public Task<bool> Ended => m_ended.Task;

    /// <summary>Runs at once up to the first wait.</summary>
    public async Task<bool> Execute(CancellationToken token = default)
    {
        Started?.Invoke(this);
        bool result;
        try
        {
            result = await ExecuteInternal(token);
        }
        catch (OperationCanceledException)
        {
            Log.Info($"Command {GetType().FullName} was canceled");
            result = false;
        }
        m_ended.TrySetResult(result);
        Completed?.Invoke(this, result);
        return result;
    }

    protected abstract Task<bool> ExecuteInternal(CancellationToken token);
}
