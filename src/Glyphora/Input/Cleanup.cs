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
