using Zarnock.Engine;
using Zarnock.Engine.Composition;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.App;

public interface IWaitersController
{
    /// <summary>
    /// Asked when a step fails that the game can't do without. The step is tried again when the task ends. Without an answer the steps end there.
    /// </summary>
    Func<Task>? AskToRetry { get; set; }

    /// <summary>The command that runs every step of the start, always the same one.</summary>
    AbstractCommand GetWaitersLoader();
}

/// <summary>Runs the steps of the start in their order. One that fails is reported and left behind.</summary>
sealed class WaitersController(List<IWaiter> waiters, LoadingReport report, AppLoaderConfig config) : IWaitersController, IInjected
{
    const string Progress = "0.25";

    AbstractCommand? m_waitersLoader;

    internal List<IWaiter> Waiters => waiters;

    public Func<Task>? AskToRetry { get; set; }

    void IInjected.OnInjected()
    {
        if (config.AutoStartWaiters) GetWaitersLoader();
    }

    public AbstractCommand GetWaitersLoader()
    {
        if (m_waitersLoader is null) return m_waitersLoader = CreateWaitersLoader();
        Log.Info("Return existing waiter");
        return m_waitersLoader;
    }

    SequenceCommand CreateWaitersLoader()
    {
        var sequence = new SequenceCommand();
        foreach (var waiter in waiters.InOrder())
            sequence.Add(new TaskCommand(token => RunAsync(waiter, token)) { OverrideName = waiter.GetType().FullName! });
        return sequence;
    }

    async Task<bool> RunAsync(IWaiter waiter, CancellationToken token)
    {
        while (!await TryAsync(waiter, token))
        {
            if (!waiter.IsEssential) break;
            if (AskToRetry is null) return false;
            await AskToRetry();
        }
        return true;
    }

    async Task<bool> TryAsync(IWaiter waiter, CancellationToken token)
    {
        try
        {
            if (waiter.GetWaiter() is not { } command) return true;
            report.Follow(command, Progress);
            GameHost.Current.Hurry();
            if (await command.Execute(token)) return true;
            if (!token.IsCancellationRequested) Log.Error($"Error while executing command {command}");
        }
        catch (Exception e)
        {
            Log.Write(new(LogSeverity.Error, $"Error while executing command {waiter.GetType().FullName}: {e}", e));
        }
        // Nobody waits for the rest when the game ends.
        token.ThrowIfCancellationRequested();
        return false;
    }
}
