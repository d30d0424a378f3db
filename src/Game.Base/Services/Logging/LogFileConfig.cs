using Zarnock.Engine.Assets;

namespace Zarnock.Game.Services;

public enum LoggerFileDataFormat
{
    Json = 0,
    PlainText = 1,
}

public sealed record LogFileConfig
{
    public string LogFileDirectoryPath { get; init; } = Path.Combine(Folders.Persistent, "Logs");
    public string LogFileNamePrefix { get; init; } = "log";
    public string LogFileExtension { get; init; } = "log";
    public LoggerFileDataFormat LoggerFileDataFormat { get; init; }

    /// <summary>In KiB. A file that has reached it makes way for the next.</summary>
    public int MaxLogFileSize { get; init; } = 2048;

    /// <summary>How many files of earlier runs are kept.</summary>
    public int MaxLogFileCount { get; init; } = 5;

    /// <summary>"Logs/log_2026-03-07_0.log".</summary>
    public string GetFilePath(DateTimeOffset time, int sequence) =>
        Path.Combine(LogFileDirectoryPath, FormattableString.Invariant($"{LogFileNamePrefix}_{time:yyyy-MM-dd}_{sequence}.{LogFileExtension}"));
}
