/*
 * Passes entries of the common log to an ILogger, with a stack trace for errors and exceptions.
 * The session in LoggerWrapper hooks HandleLog to Log.Written and unhooks it before closing the
 * files.
 */
using Microsoft.Extensions.Logging;
using Zarnock.Engine;
using Zarnock.Engine.Loop;

namespace Zarnock.Game.Services;

/// <summary>Copies what the main thread says in the common log into the log files.</summary>
sealed class GlobalLogInterceptor(ILogger logger, GameHost host)
{
    public void HandleLog(LogEntry entry)
    {
        if (!host.IsMainThread) return;
        var level = ConvertLogTypeToLogLevel(entry.Severity);
        // The text goes in as a value, so braces in it aren't read as placeholders.
        if (entry.Severity is LogSeverity.Error or LogSeverity.Exception) logger.Log(level, "{logString}\n{stacktrace}", entry.Message, entry.StackTrace);
        else logger.Log(level, "{logString}", entry.Message);
    }

    static LogLevel ConvertLogTypeToLogLevel(LogSeverity type) => type switch
    {
        LogSeverity.Error => LogLevel.Error,
        LogSeverity.Assert or LogSeverity.Exception => LogLevel.Critical,
        LogSeverity.Warning => LogLevel.Warning,
        LogSeverity.Log => LogLevel.Information,
        _ => LogLevel.Debug,
    };
}
