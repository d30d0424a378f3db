using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>
/// A piece of work that tells when it starts and how it ended. Ordinary failure and cancellation are the result false; other errors reach
/// who executes it.
/// </summary>
public abstract class AbstractCommand
{
    /// <summary>Raised with the command.</summary>
    public event Action<AbstractCommand>? Started;

    /// <summary>Raised with the command and whether it succeeded.</summary>
    public event Action<AbstractCommand, bool>? Completed;

    public bool IsCompleted { get; private set; }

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
        IsCompleted = true;
        Completed?.Invoke(this, result);
        return result;
    }

    protected abstract Task<bool> ExecuteInternal(CancellationToken token);
}
