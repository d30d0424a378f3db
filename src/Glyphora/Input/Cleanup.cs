using System.Runtime.ExceptionServices;
using Zarnock.Engine;

namespace Halvane;

/// <summary>Steps that must all run. The first failure is thrown at the end; later ones are logged.</summary>
sealed class Cleanup(object? context = null)
{
    ExceptionDispatchInfo? failure;

    public bool HasFailed => failure is not null;

    /// <returns>False when the step threw.</returns>
    public bool Run(Action? step)
    {
        try
        {
            step?.Invoke();
            return true;
        }
        catch (Exception error)
        {
            if (failure is null) failure = ExceptionDispatchInfo.Capture(error);
            else Log.Exception(error, context);
            return false;
        }
    }

    /// <summary>Runs callbacks that waited for something, which nobody does any more.</summary>
    public void RunAll(ref Action? waiting)
    {
        (var completions, waiting) = (waiting, null);
        foreach (var completion in Delegate.EnumerateInvocationList(completions)) Run(completion);
    }

    public void Finish() => failure?.Throw();

    /// <summary>For a step on the way out of another failure, which it must not hide.</summary>
    public static void Logged(Action step, object? context = null)
    {
        try
        {
            step();
        }
        catch (Exception error)
        {
            Log.Exception(error, context);
        }
    }
}
