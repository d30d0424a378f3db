namespace Zarnock.Engine.Assets;

/// <summary>An asset on its way or there, and how many use it.</summary>
sealed class LoadedAsset(AssetEntry? entry, Type type, Task<object?> task)
{
    public AssetEntry? Entry { get; } = entry;
    public Type Type { get; } = type;
    public Task<object?> Task { get; } = task;
    public int Users { get; set; }

    /// <summary>Ends the asset, once it is there. What code made is not ours to end.</summary>
    public void End()
    {
        if (Entry is not { Object: null }) return;
        Task.ContinueWith(static task =>
        {
            if (task.Result is EngineObject asset) asset.Destroy();
            else (task.Result as IDisposable)?.Dispose();
        }, CancellationToken.None, TaskContinuationOptions.OnlyOnRanToCompletion | TaskContinuationOptions.ExecuteSynchronously, TaskScheduler.Default);
    }
}
