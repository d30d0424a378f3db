/*
 * Passes the messages of one category on to the engine's log. The shorthands differ only in the
 * level they hand to Log, which asks IsEnabled first and then writes one entry. Config and
 * settings are read anew at each call, so a change through MetaLogger counts from the next
 * message.
 */
using Zarnock.Engine;

namespace Zarnock.Game.App;

/// <summary>Writes to the log under the name of a service, if the settings let it.</summary>
public sealed class CategoryLogger(MetaLoggerConfig config, LogCategorySettings settings)
{
    /// <summary>For those whose message is costly to write.</summary>
    public bool IsEnabled(LogLevel level) => settings.IsEnabled && level >= settings.MinLevel && config.IsGlobalEnabled;

    public void Log(LogLevel level, object? message, object? context = null)
    {
        if (!IsEnabled(level)) return;
        // Trace, Debug and Info all become LogSeverity.Log: the entry no longer tells them apart.
        var severity = level switch { LogLevel.Error => LogSeverity.Error, LogLevel.Warning => LogSeverity.Warning, _ => LogSeverity.Log };
        var text = settings.Category == "" ? $"{message}" : $"[{settings.Category}] {message}";
        // An exception given as the message is also passed on as an object; other messages give
        // null here.
        Engine.Log.Write(new(severity, text, message as Exception, context));
    }

    public void LogTrace(object? message, object? context = null) => Log(LogLevel.Trace, message, context);
    public void LogDebug(object? message, object? context = null) => Log(LogLevel.Debug, message, context);
    public void Log(object? message, object? context = null) => Log(LogLevel.Info, message, context);
    public void LogWarning(object? message, object? context = null) => Log(LogLevel.Warning, message, context);
    public void LogError(object? message, object? context = null) => Log(LogLevel.Error, message, context);
    public void LogException(Exception exception, object? context = null) => Log(LogLevel.Error, exception, context);
}
