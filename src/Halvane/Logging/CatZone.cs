/*
 * Pairs a zone's index with the methods that write to the log. Plain messages pass through Say,
 * and those said once through SayOnce first; both ask the registry whether the zone may speak,
 * while errors skip that question. A default value has index 0, which is the general zone because
 * the registry registers that one first.
 */
using System.Diagnostics;
using System.Globalization;
using Zarnock.Engine;

namespace Halvane;

/// <summary>One area of the framework in the log, to be silenced by itself. Errors are always heard.</summary>
public readonly struct CatZone
{
    /// <summary>
    /// The last text under each key, shared by all zones: two zones that use the same key overwrite
    /// each other's entry.
    /// </summary>
    static readonly Dictionary<string, string> lastTexts = [];
    readonly int index;

    internal CatZone(int index) => this.index = index;

    public bool Enabled => CatZoneRegistry.IsEnabled(index);

    [Conditional("HALVANE_DEBUG")]
    public void Meow(object? message, object? context = null) => Say(LogSeverity.Log, message, context);

    [Conditional("HALVANE_DEBUG")]
    public void MeowFormat(string format, params object?[] args) => Say(LogSeverity.Log, Format(format, args));

    [Conditional("HALVANE_DEBUG")]
    public void MeowWarn(object? message, object? context = null) => Say(LogSeverity.Warning, message, context);

    [Conditional("HALVANE_DEBUG")]
    public void MeowWarnFormat(string format, params object?[] args) => Say(LogSeverity.Warning, Format(format, args));

    /// <summary>Says something again only when the text under this key changes.</summary>
    [Conditional("HALVANE_DEBUG")]
    public void MeowOnce(string key, string format, params object?[] args) => SayOnce(LogSeverity.Log, key, Format(format, args));

    [Conditional("HALVANE_DEBUG")]
    public void MeowWarnOnce(string key, string format, params object?[] args) => SayOnce(LogSeverity.Warning, key, Format(format, args));

    public void MeowError(object? message) => Log.Error(Text(message));

    public void MeowErrorFormat(string format, params object?[] args) => Log.Error(Format(format, args));

    internal void Say(LogSeverity severity, object? message, object? context = null)
    {
        // The message becomes text only when the zone is enabled, so a silenced one doesn't pay
        // for ToString.
        if (Enabled) Log.Write(new(severity, Text(message), Context: context));
    }

    internal void SayOnce(LogSeverity severity, string key, string text)
    {
        // A silenced zone records nothing, so the text can still be said after it is enabled.
        if (!Enabled) return;
        lock (lastTexts)
        {
            // Only the last text is kept: A, A, B, A under one key is said as A, B, A.
            if (lastTexts.TryGetValue(key, out var last) && last == text) return;
            lastTexts[key] = text;
        }
        // Outside the lock, so that whatever listens to the log doesn't run while it is held.
        Say(severity, text);
    }

    /// <summary>
    /// The invariant culture writes 1.5 with a point whatever the machine's language.
    /// </summary>
    internal static string Format(string format, object?[] args) => string.Format(CultureInfo.InvariantCulture, format, args);

    internal static string Text(object? message) => message?.ToString() ?? "null";
}
