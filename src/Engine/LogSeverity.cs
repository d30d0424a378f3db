namespace Zarnock.Engine;

/// <summary>The kind of a log message. The names are written to log files.</summary>
public enum LogSeverity
{
    Error = 0,
    Assert = 1,
    Warning = 2,
    Log = 3,
    Exception = 4,
}
