using Zarnock.Engine;

namespace Zarnock.Game.DebugTools;

public sealed record ConsoleEntry(long Id, DateTime Timestamp, LogSeverity Type, string Message, string StackTrace)
{
    const int MaxPreviewChars = 300;

    public ConsoleKind Kind => Type switch { LogSeverity.Log => ConsoleKind.Log, LogSeverity.Warning => ConsoleKind.Warning, _ => ConsoleKind.Error };

    /// <summary>Its time and its first two lines.</summary>
    public string Preview
    {
        get
        {
            var text = $"{Time} {Message}";
            var start = text[..Math.Min(text.Length, MaxPreviewChars)];
            var shown = start.Split('\n', 3) is [var first, var second, _] ? $"{first}\n{second}" : start;
            return shown.Length < text.Length ? $"{shown}..." : text;
        }
    }

    public string Title => $"{Time} [{Type}]";
    public string Detail => StackTrace == "" ? Message : $"{Message}\n\n--- StackTrace ---\n{StackTrace}";

    string Time => FormattableString.Invariant($"[{Timestamp:HH:mm:ss:fff}]");
}
