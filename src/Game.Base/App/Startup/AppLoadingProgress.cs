/*
 * Keeps the progress that CoreLoader reports and passes it on to listeners, with a separate event
 * for the end.
 */
namespace Zarnock.Game.App;

sealed class AppLoadingProgress : IAppLoadingProgress
{
    public event Action<float>? ProgressChanged;
    public event Action? LoadingCompleted;

    public float CurrentProgress { get; private set; }

    public void ChangeProgress(float progress)
    {
        CurrentProgress = progress;
        ProgressChanged?.Invoke(progress);
    }

    public void LoadCompleted()
    {
        // This does not raise ProgressChanged; listeners hear of the end through LoadingCompleted.
        CurrentProgress = 1;
        LoadingCompleted?.Invoke();
    }
}
