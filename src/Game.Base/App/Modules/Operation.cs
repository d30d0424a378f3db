using Zarnock.Engine.Composition;
using Zarnock.Engine.Tasks;
using Zarnock.Game.Ui.Panels;

namespace Zarnock.Game.App;

/// <summary>Work with modules that begins in the frame after it was created, so that its creator can still change it.</summary>
public abstract class Operation : AbstractCommand
{
    [Inject] protected UIManager UiManager { get; private set; } = null!;
    [Inject] protected UILoadingAwaiter LoadingAwaiter { get; private set; } = null!;

    protected sealed override async Task<bool> ExecuteInternal(CancellationToken token)
    {
        await Wait.NextFrame(token);
        return await ExecuteCommand(token);
    }

    protected abstract Task<bool> ExecuteCommand(CancellationToken token);

    /// <summary>Takes the loading panel down as soon as it may go. A panel that was never up is no wait.</summary>
    protected Task HideLoadingPanel()
    {
        var done = new TaskCompletionSource();
        LoadingAwaiter.Wait(() =>
        {
            UiManager.HidePanel<LoadingPanel>();
            done.TrySetResult();
        });
        return done.Task;
    }
}
