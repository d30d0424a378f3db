/*
 * Sends developer messages two ways: ToFile hands them to LoggerWrapper under a category, ToLog
 * writes them to the engine's log. Both drop what is below CurrentLogLevel, which ApplyLogLevel
 * sets together with the minimum of the listed categories, so that the loggers of MetaLogger
 * follow the same choice. Problem reports take a path of their own through SendCrashlytics and
 * ignore the level. The other members name, fill or control the files that go with these logs.
 */
using System.Diagnostics;
using Microsoft.Extensions.Logging;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Drawing;
using Zarnock.Game.Services;

namespace Zarnock.Game.App;

/// <summary>Where the game tells its developers what is going on: the log files, the log, and reports of problems that players don't see.</summary>
public static class ProjectDebug
{
    const string LogLevelPrefsKey = "debug_log_level";
    /// <summary>
    /// Where the calling code is built without this symbol, calls to the methods marked with it
    /// vanish and their arguments aren't evaluated, so an argument must not do work that is needed
    /// elsewhere.
    /// </summary>
    const string Marketing = "DEV_MARKETING";

    /// <summary>No connection is no problem of the game.</summary>
    static readonly string[] s_networkMessages = ["Cannot resolve destination host", "Request timeout", "Unable to complete SSL connection"];

    /// <summary>Nothing below it is written.</summary>
    public static LogLevel CurrentLogLevel { get; private set; } = LogLevel.Info;

    /// <summary>Who receives the reports.</summary>
    public static ICrashReporter? CrashReporter { get; set; }

    public static string DebugSnapshotPath => Path.Combine(Folders.Persistent, "DebugSnaphot");
    public static string ScreenshotPath => Path.Combine(DebugSnapshotPath, "ScreenShot.png");
    public static string FileTreePath => Path.Combine(DebugSnapshotPath, "FileTree.txt");
    public static string GrowthbookSnapshotPath => Path.Combine(Folders.Persistent, "growthbook_snapshot.txt");

    // To the log files. The source only names the category.
    [Conditional(Marketing)] public static void LogDevMarketing(string category, string message) => ToFile(LogLevel.Info, category, $"[DM-log] {message}");
    [Conditional(Marketing)] public static void LogDevMarketing<T>(T source, string message) => ToFile(LogLevel.Info, NameOf<T>(), $"[DM-log] {message}");
    [Conditional(Marketing)] public static void LogWarningDevMarketing<T>(T source, string message) => ToFile(LogLevel.Warning, NameOf<T>(), $"[DM-log] {message}");
    /// <summary>
    /// Depends on the symbol like those above, though its name doesn't say so; LogWarning below
    /// stays in all builds.
    /// </summary>
    [Conditional(Marketing)] public static void LogError<T>(T source, string message) => ToFile(LogLevel.Error, NameOf<T>(), $"[DM-log] {message}");
    public static void LogWarning<T>(T source, string message) => ToFile(LogLevel.Warning, NameOf<T>(), $"[Prod-log] {message}");

    // To the log.
    [Conditional(Marketing)] public static void LogDevMarketingNative(string message) => ToLog(LogLevel.Info, $"[DM] {message}");
    [Conditional(Marketing)] public static void LogWarningDevMarketingNative(string message) => ToLog(LogLevel.Warning, $"[DM] {message}");
    [Conditional(Marketing)] public static void LogErrorMarketingNative(string message) => ToLog(LogLevel.Error, $"[DM] {message}");
    public static void LogWarningNative(string message) => ToLog(LogLevel.Warning, $"[Prod-log] {message}");
    public static void LogErrorNative(string message) => ToLog(LogLevel.Error, $"[Prod-log] {message}");

    /// <summary>Sets how much is written, for this and all later starts.</summary>
    public static void SetLogLevelLogs(LogLevel level)
    {
        ApplyLogLevel(level);
        Preferences.SetInt(LogLevelPrefsKey, (int)level);
    }

    /// <summary>
    /// With nothing saved this gives Warning, which is stricter than the Info that holds until the
    /// call: Info messages stop here.
    /// </summary>
    public static void ApplySavedLogLevel() => ApplyLogLevel((LogLevel)Preferences.GetInt(LogLevelPrefsKey, (int)LogLevel.Warning));

    static void ApplyLogLevel(LogLevel level)
    {
        // Overwrites the minimum that a category had from MetaLoggerConfig. One that isn't listed,
        // such as the nameless default, keeps its own.
        foreach (var category in LogCategories.All) MetaLogger.GetLogCategorySettings(category).MinLevel = level;
        CurrentLogLevel = level;
    }

    /// <summary>Reports a problem that the game got over.</summary>
    public static void SendCrashlytics(string message)
    {
        // Matches a part of the message, with case: "Request timeout after 30 s" is held back,
        // "request timeout" is reported. Without a reporter the message is dropped.
        if (!Array.Exists(s_networkMessages, message.Contains)) CrashReporter?.Report(message);
    }

    public static string GetLogFilePath() => LoggerWrapper.CurrentLogFileName;
    public static void StopStream() => LoggerWrapper.StopLogStream();
    public static void StartStream() => LoggerWrapper.ContinueLogStream();

    /// <summary>Keeps a picture of the screen for a ticket.</summary>
    public static void CaptureScreenshot()
    {
        // Does nothing when the folder exists; on the first picture it has to be made before
        // saving.
        Directory.CreateDirectory(DebugSnapshotPath);
        Picture.OfScreen().Save(ScreenshotPath);
    }

    /// <summary>
    /// Static values outlive a game, so they are put back by hand. The level in the preferences
    /// stays, for ApplySavedLogLevel to bring back.
    /// </summary>
    internal static void Reset() => (CurrentLogLevel, CrashReporter) = (LogLevel.Info, null);

    /// <summary>
    /// Takes the type known where the call is written, not that of the object: a source held in a
    /// variable of its base class is logged under the base class. The source itself is never read,
    /// so it may be null.
    /// </summary>
    static string NameOf<T>() => typeof(T).FullName!;

    static void ToFile(LogLevel level, string category, string message)
    {
        if (level < CurrentLogLevel) return;
        // Trace and Debug are written as Information, like Info.
        var severity = level switch
        {
            LogLevel.Error => Microsoft.Extensions.Logging.LogLevel.Error,
            LogLevel.Warning => Microsoft.Extensions.Logging.LogLevel.Warning,
            _ => Microsoft.Extensions.Logging.LogLevel.Information,
        };
        // The message goes in as a value and not as the template, so braces in it, as in "{0}
        // left", are not taken for places to fill.
        LoggerWrapper.GetLogger(category).Log(severity, "{message}", message);
    }

    static void ToLog(LogLevel level, string message)
    {
        // Compares the numbers of the levels: at Warning (40), Info (30) is dropped and Error (50)
        // passes.
        if (level < CurrentLogLevel) return;
        Log.Write(new(level switch { LogLevel.Error => LogSeverity.Error, LogLevel.Warning => LogSeverity.Warning, _ => LogSeverity.Log }, message));
    }
}

/// <summary>Takes reports of problems to the developers.</summary>
public interface ICrashReporter
{
    void Report(string message);
}
