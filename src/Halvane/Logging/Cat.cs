using System.Diagnostics;
using Zarnock.Engine;
using Zarnock.Engine.Assets;
using Zarnock.Engine.Loop;

namespace Halvane;

/// <summary>
/// The framework's voice in the log. Only errors are heard in the shipped build: without HALVANE_DEBUG the other calls, and the
/// evaluation of their arguments, are not compiled into their callers.
/// </summary>
public static class Cat
{
    static CatZone General => default;

    /// <summary>The log file of the debug build; null otherwise.</summary>
    internal static CatFile? File { get; private set; }

    /// <summary>The zone of an area of the framework; the shipped build has only the general one.</summary>
    public static CatZone Zone(string? name)
    {
#if HALVANE_DEBUG
        return new(CatZoneRegistry.Register(name));
#else
        return General;
#endif
    }

    [Conditional("HALVANE_DEBUG")]
    public static void Meow(object? message, object? context = null) => General.Say(LogSeverity.Log, message, context);

    [Conditional("HALVANE_DEBUG")]
    public static void MeowFormat(string format, params object?[] args) => General.Say(LogSeverity.Log, CatZone.Format(format, args));

    [Conditional("HALVANE_DEBUG")]
    public static void MeowWarn(object? message, object? context = null) => General.Say(LogSeverity.Warning, message, context);

    [Conditional("HALVANE_DEBUG")]
    public static void MeowWarnFormat(string format, params object?[] args) => General.Say(LogSeverity.Warning, CatZone.Format(format, args));

    /// <inheritdoc cref="CatZone.MeowOnce"/>
    [Conditional("HALVANE_DEBUG")]
    public static void MeowOnce(string key, string format, params object?[] args) =>
        General.SayOnce(LogSeverity.Log, key, CatZone.Format(format, args));

    [Conditional("HALVANE_DEBUG")]
    public static void MeowWarnOnce(string key, string format, params object?[] args) =>
        General.SayOnce(LogSeverity.Warning, key, CatZone.Format(format, args));

    [Conditional("HALVANE_DEBUG")]
    public static void Assert(bool condition, object? message = null, object? context = null) =>
        Log.Assert(condition, CatZone.Text(message ?? "Assertion failed."), context);

    public static void MeowError(object? message, object? context = null) => Log.Error(CatZone.Text(message), context);

    public static void MeowErrorFormat(string format, params object?[] args) => Log.Error(CatZone.Format(format, args));

    public static void MeowException(Exception exception, object? context = null) => Log.Exception(exception, context);

    internal static void StartFile()
    {
        File?.Dispose();
        File = new(Path.Combine(Folders.Persistent, "Logs"), GameHost.Current.Time.Clock);
    }
}
