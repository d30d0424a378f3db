using Zarnock.Engine;
using Zarnock.Engine.Composition;

namespace Zarnock.Game.App;

/// <summary>An action that reports its end, and whether it succeeded, through a callback. Only the first report counts.</summary>
public sealed class ActionCommand(Action<Action<bool>> action) : AbstractCommand
{
    protected override Task<bool> ExecuteInternal(CancellationToken token)
    {
        var done = new TaskCompletionSource<bool>();
        try
        {
            action(result => done.TrySetResult(result));
        }
        catch (Exception e)
        {
            Log.Write(new(LogSeverity.Error, $"Error while executing ActionCommand: {e.Message}", e));
            done.TrySetResult(false);
        }
        return done.Task;
    }

    public sealed class Factory : Factory<Action<Action<bool>>, ActionCommand>;
}
