namespace Zarnock.Engine.Tasks;

public static class TaskExtensions
{
    /// <summary>Lets a task run on its own. Its error is logged; being cancelled is none.</summary>
    public static async void Forget(this Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception e)
        {
            Log.Exception(e);
        }
    }

    public static void Forget(this ValueTask task)
    {
        if (!task.IsCompletedSuccessfully) task.AsTask().Forget();
    }

    /// <summary>Waits to the end and tells whether that was a cancellation. Errors come through.</summary>
    public static async Task<bool> WasCancelled(this Task task)
    {
        try
        {
            await task;
            return false;
        }
        catch (OperationCanceledException)
        {
            return true;
        }
    }
}
