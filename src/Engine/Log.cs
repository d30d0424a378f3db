namespace Zarnock.Engine;

/// <summary>What the program has to say about itself, from any thread.</summary>
public static class Log
{
    /// <summary>Raised on the thread that writes the message.</summary>
    public static event Action<LogEntry>? Written;

    public static void Info(string message, object? context = null) => Write(new(LogSeverity.Log, message, Context: context));
    public static void Warning(string message, object? context = null) => Write(new(LogSeverity.Warning, message, Context: context));
    public static void Error(string message, object? context = null) => Write(new(LogSeverity.Error, message, Context: context));

    public static void Exception(Exception exception, object? context = null) =>
        Write(new(LogSeverity.Exception, $"{exception.GetType().Name}: {exception.Message}", exception, context));

    public static void Assert(bool condition, string message, object? context = null)
    {
        if (!condition) Write(new(LogSeverity.Assert, message, Context: context));
    }

    /// <summary>Makes a call whose error must not stop the caller, and logs that.</summary>
    public static void Try(Action? call)
    {
        try
        {
            call?.Invoke();
        }
        catch (Exception e)
        {
            Exception(e, call!.Target);
        }
    }

    public static void Write(LogEntry entry)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(Written))
        {
            try
            {
                listener(entry);
            }
            catch (Exception e)
            {
                // Logging this would come back here.
                Console.Error.WriteLine($"A log listener failed: {e}");
            }
        }
    }

    /// <summary>A listener that writes to the console: problems to the error stream, with their origin.</summary>
    public static void ToConsole(LogEntry entry)
    {
        var problem = entry.Severity != LogSeverity.Log;
        var text = problem ? $"{entry.Severity}: {entry.Message}" : entry.Message;
        if (entry.Exception is not null) text += Environment.NewLine + entry.Exception.StackTrace;
        (problem ? Console.Error : Console.Out).WriteLine(text);
    }
}
