using Microsoft.Extensions.Logging;
using Microsoft.Extensions.Logging.Abstractions;
using Zarnock.Engine;

namespace Zarnock.Game.Services;

/// <summary>The game's log files: a logger for each category, all in one file that makes way for the next when it is full.</summary>
[Unfinished("writes no files yet")]
public static class LoggerWrapper
{
    /// <summary>Empty before the first logger was asked for.</summary>
    public static string CurrentLogFileName => "";

    public static ILogger GetLogger(string categoryName) => NullLogger.Instance;

    public static void StopLogStream() { }
    public static void ContinueLogStream() { }
}
