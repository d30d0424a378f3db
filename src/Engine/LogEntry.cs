namespace Zarnock.Engine;

/// <summary>One message of the log: what was said, about which object, and where it went wrong.</summary>
public readonly record struct LogEntry(LogSeverity Severity, string Message, Exception? Exception = null, object? Context = null)
{
    /// <summary>Empty unless an exception came with the message.</summary>
    public string StackTrace => Exception?.StackTrace ?? "";
}
